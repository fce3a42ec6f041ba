import { getApi } from '@/api/apiFactory';
import { ApiError, isUnanswered } from '@/api/errors';
import type { GroupCallIce, GroupCallState, OutgoingGroupSignal } from '@/api/records/calls';
import { askForHeadset } from '@/platform/callSound';
import { MireloNative } from '@/platform/mireloNative';
import { whenPageCloses } from '@/platform/pageClosing';
import { toast } from '@/services/toastStore';
import { type GroupCallView, idleGroupCall, useGroupCall, useGroupLive } from '../core/groupCallStore';
import { startCallAudio } from '../shared/callAudio';
import { DEFAULT_ICE_SERVERS } from '../shared/ice';
import { IceSupply } from '../shared/iceSupply';
import { Lifetime } from '../shared/lifetime';
import { mediaMessage } from '../shared/media';
import { Outbox } from '../shared/outbox';
import { PollLoop } from '../shared/pollLoop';
import type { GroupContext } from './groupContext';
import { GroupMedia } from './groupMedia';
import { GroupScreen } from './groupScreen';
import { Mesh } from './mesh';
import { joinOnServer, leaveOnServer } from './presence';

const FIRST_POLL_MS = 600;
const POLL_MS = 1000;

const OVER = 'Grup araması sona erdi';
const LINE_LOST = 'Bağlantı koptu';
const JOINED_ELSEWHERE = 'Başka bir cihazdan katıldınız';

/** The last list that the server gave, for calls whose answer has none. */
let iceServers = DEFAULT_ICE_SERVERS;

const iceOf = ({ ice, ice_ttl }: GroupCallIce) => ({ ice_servers: ice, ice_ttl });

/** One group call, from the tap on "join" until the user has left. What it opens belongs to its `life`. */
export class GroupCall implements GroupContext {
  readonly life = new Lifetime();
  readonly own: GroupMedia;
  readonly screen: GroupScreen;
  private readonly mesh: Mesh;
  private readonly polls: PollLoop<GroupCallState>;
  private readonly ice: IceSupply;
  /** The server gives each join another number. */
  private seq: number | null = null;

  constructor() {
    this.own = new GroupMedia(this);
    this.screen = new GroupScreen(this, (track) => this.mesh.showScreen(track));
    const out = new Outbox<OutgoingGroupSignal>(this.life, (signal) =>
      getApi().groupCallSignals(this.view().id!, [signal]),
    );
    this.mesh = new Mesh(this, {
      own: this.own,
      iceServers: () => iceServers,
      send: (signal, until) => out.send(signal, until),
    });
    this.ice = new IceSupply(
      this.life,
      async () => iceOf(await getApi().groupCallIce(this.view().id!)),
      (servers) => {
        iceServers = servers;
      },
    );
    this.polls = new PollLoop(this.life, {
      ask: () => this.ask(),
      take: (state) => this.take(state),
      pause: () => POLL_MS,
      onReach: (isReached) => {
        const netWarn = !isReached;
        if (netWarn !== this.view().netWarn) this.show({ netWarn });
      },
      onGone: () => this.end(OVER),
      onLost: () => {
        this.leave(null);
        toast.info('Grup araması', `${LINE_LOST}.`);
      },
    });
  }

  view = (): GroupCallView => useGroupCall.getState();

  show = (changes: Partial<GroupCallView>): void => {
    if (!this.life.isOver) useGroupCall.setState(changes);
  };

  poll = (): void => {
    if (this.view().phase === 'active') void this.polls.now();
  };

  // From the first tap to the end --------------------------------------------------

  async join(): Promise<void> {
    const { conversationId, kind, camOff, space } = this.view();
    const running = useGroupLive.getState().byConv[String(conversationId)];
    try {
      await this.life.ifWanted(askForHeadset());
      await this.own.open(!camOff);
      const answer = await this.life.ifWanted(joinOnServer(this.life, conversationId!, kind));
      await this.begin(answer);
    } catch (error) {
      // Without an answer the server may have let this phone in.
      const mayBeIn = isUnanswered(error) && running?.joined === false;
      const id = this.view().id ?? (mayBeIn ? running.id : null);
      if (id !== null) leaveOnServer(id);
      const text = error instanceof ApiError ? error.message : mediaMessage(error, !camOff);
      this.end(text);
      toast.info(space ? 'Ses kanalına girilemedi' : 'Grup aramasına girilemedi', text);
    }
  }

  private async begin(answer: GroupCallState): Promise<void> {
    const { id, kind, max, started_at } = answer.call;
    const startedAt = Date.parse(started_at ?? '') || Date.now();
    this.show({ phase: 'active', id, kind, max, startedAt });
    if (kind === 'audio' && this.own.hasCamera) {
      // Somebody was quicker to start a call without pictures.
      this.show({ camOff: true });
      await this.own.open(false);
    }
    this.ice.take(iceOf(answer));
    startCallAudio(this);
    this.showNotice();
    this.life.own(whenPageCloses(() => this.leave(null)) ?? (() => {}));
    this.take(answer);
    this.polls.after(FIRST_POLL_MS);
  }

  private showNotice(): void {
    const { title, space, kind, conversationId, camOff } = this.view();
    const text = `${kind === 'video' ? 'Görüntülü' : 'Sesli'} grup araması sürüyor`;
    MireloNative.startCallService(
      title || (space ? 'Ses kanalı' : 'Grup araması'),
      space ? 'Ses kanalındasınız' : text,
      `mirelo://grup-arama/${conversationId}`,
      !camOff,
    );
    this.life.own(() => MireloNative.stopCallService());
  }

  /** Closes everything, and says why on screen. */
  end(endText: string | null): void {
    if (this.life.isOver) return;
    this.life.end();
    const { conversationId, title, space } = this.view();
    useGroupCall.setState({ ...idleGroupCall, phase: 'ended', conversationId, title, space, endText });
  }

  leave(endText: string | null): void {
    const { id } = this.view();
    if (this.life.isOver) return;
    this.end(endText);
    if (id !== null) leaveOnServer(id);
  }

  toggleDeaf(): void {
    this.show({ deaf: !this.view().deaf });
    this.mesh.followDeaf();
  }

  // What comes from the server ---------------------------------------------------

  private ask(): Promise<GroupCallState> {
    const { id, muted, space, sharing } = this.view();
    return getApi().groupCallState(id!, this.mesh.cursor, !muted, space ? sharing : this.own.isSeen);
  }

  private take(state: GroupCallState): void {
    const { joined, me, call } = state;
    if (!joined || !me) {
      this.end(call.status === 'ended' ? OVER : LINE_LOST);
      return;
    }
    // Two devices of one person would take the connections from each other, again and again.
    if (this.seq !== null && me.seq !== this.seq) {
      this.end(JOINED_ELSEWHERE);
      return;
    }
    this.seq = me.seq;
    this.mesh.take(state, me);
  }
}
