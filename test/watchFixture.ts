// One phone that watches together with others, on a clock that the test moves: the test server's own rules without a
// network, with answers that take their time.
import * as apiFactory from '@/api/apiFactory';
import { ApiError, WatchConflictError } from '@/api/errors';
import type { WatchAction, WatchOperations } from '@/api/records/watch';
import { withinSession } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { watchBus } from '@/chat/engine/realtime/watchBus';
import { copied } from '@/demo/answering';
import { Refusal } from './server/core.ts';
import { type WatchPlace, WatchRooms } from './server/watchRooms.ts';
import { type Account, World } from './server/world.ts';

export const FILM = 'https://film.mirelo.test/film.mp4';
export const SECOND_FILM = 'https://film.mirelo.test/ikinci.mp4';

type Question = keyof WatchOperations;

export class WatchStage {
  private readonly world = new World();
  private readonly account = (name: string) =>
    this.world.addAccount({ name, username: name, email: `${name}@mirelo.test`, password: 'parola123' });
  readonly me = this.account('ayse');
  readonly friend = this.account('mert');
  /** A conversation of both. */
  readonly key = this.world.addConversation('group', 'Moda ekibi', this.me.id, [this.me.id, this.friend.id]).id;
  /** Milliseconds that the server's clock is ahead of the phone's. */
  private ahead = 42_000;
  readonly rooms = new WatchRooms(this.world, () => Date.now() + this.ahead);
  /** Milliseconds from the phone to the server, and back. */
  way = { there: 0, back: 0 };
  /** Milliseconds until the phone hears what somebody else does. */
  newsAfter = 0;
  /** The server does what it is asked, and nobody hears of it. */
  loseAnswers = false;
  /** What the phone has asked, as "watchControl pause". */
  readonly asked: string[] = [];
  /** Errors for the next questions of a kind. */
  readonly refusals: Partial<Record<Question, ApiError[]>> = {};

  /** Somebody sets the phone's clock. */
  setClock(by: number): void {
    this.ahead -= by;
    jest.setSystemTime(Date.now() + by);
  }

  place = (account: Account, key = this.key): WatchPlace => ({ account, key, admin: false });

  /** Somebody else does something, and the phone hears of it with its next news. */
  friendDoes(action: WatchAction): void {
    this.rooms.control(this.place(this.friend), action);
    setTimeout(() => watchBus.emit(this.key, this.rooms.view(this.place(this.me))), this.newsAfter);
  }

  private async answer<T>(question: Question, detail: string, think: () => T): Promise<T> {
    this.asked.push(`${question} ${detail}`.trim());
    const { there, back } = this.way;
    await wait(there);
    const refusal = this.refusals[question]?.shift();
    if (refusal) throw refusal;
    try {
      const answer = copied(think());
      await wait(back);
      if (this.loseAnswers) throw new ApiError('Bağlantı yok', 0, 'network');
      return answer;
    } catch (error) {
      throw error instanceof Refusal ? new ApiError(error.message, error.status, error.code) : error;
    }
  }

  readonly api: Partial<WatchOperations> = {
    watch: (key) =>
      this.answer('watch', '', () => ({
        watch: this.rooms.view(this.place(this.me, key)),
        server_ms: this.rooms.now(),
      })),
    startWatch: (key, url, control) =>
      this.answer('startWatch', url, () => this.rooms.start(this.place(this.me, key), url, control ?? 'host')!).catch(
        (error) => {
          const running = error.status === 409 && this.rooms.view(this.place(this.me, key));
          throw running ? new WatchConflictError(error.message, running) : error;
        },
      ),
    watchControl: (key, action) =>
      this.answer('watchControl', action.action, () => this.rooms.control(this.place(this.me, key), action)),
    watchPresence: (key, leaves = false) =>
      this.answer('watchPresence', leaves ? 'leave' : '', () => this.rooms.presence(this.place(this.me, key), leaves)),
    watchReact: (key, emoji) =>
      this.answer('watchReact', emoji, () => this.rooms.react(this.place(this.me, key), emoji)),
  };
}

async function wait(ms: number): Promise<void> {
  if (ms) await new Promise((resolve) => setTimeout(resolve, ms));
}

export const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

/** Signs the stage's person in. */
export function signInAs({ id, name }: Account): void {
  useSession.setState({ token: 'x', me: { user: { id, name } } as never });
}

/** A new stage, with its person signed in. Needs fake timers. */
export function openStage(): WatchStage {
  const stage = new WatchStage();
  jest.spyOn(apiFactory, 'getApi').mockReturnValue(withinSession(stage.api) as never);
  signInAs(stage.me);
  return stage;
}

export function signOut(): void {
  useSession.setState({ token: null, me: null });
}
