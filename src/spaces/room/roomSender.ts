import { createStore } from 'zustand/vanilla';
import { getApi } from '@/api/apiFactory';
import { tempId } from '@/api/ids';
import type { SpaceMessage, SpaceMessageInput } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { useSession, whenSignedOut } from '@/api/sessionStore';
import { sendInOrder } from '@/services/sendInOrder';
import { sendOnce } from '@/services/sendOnce';
import type { VoiceRecording } from '@/voice/voiceRecorder';
import type { Drafts } from './drafts';
import { findSent, withoutMessage, withSent } from './roomAnswer';
import { changeRoom, fetchNews, fetchSince, heldRoom, keyOf, newestHeld, type RoomPlace } from './roomData';

/** By then, a browser has repeated a request whose connection broke. */
const REPEATED_MS = 10_000;

/** A message on its way. */
interface Outgoing {
  message: SpaceMessage;
  /** The newest message when it was written. */
  since: number;
}

interface SenderState {
  drafts: Drafts;
  /** Recordings that could not be sent, the oldest first. */
  voices: readonly VoiceRecording[];
  waiting: readonly Outgoing[];
  /** Server ids of what has left this phone: none of them is the copy of another message. */
  taken: ReadonlySet<number>;
}

/** How the user's messages look in this place. Before the first one, only the name is known. */
function writerIn(place: RoomPlace): Pick<SpaceMessage, 'user' | 'role'> {
  const own = heldRoom(place)?.messages.findLast(({ mine }) => mine);
  if (own) return { user: own.user, role: own.role };
  const me = useSession.getState().me?.user;
  return { user: me ? { id: me.id, name: me.name, avatar: null } : null, role: null };
}

const newMessage = (place: RoomPlace, more: Partial<SpaceMessage>): SpaceMessage => ({
  id: tempId(),
  room_id: place.roomId,
  parent_id: place.root,
  kind: 'text',
  body: null,
  ...writerIn(place),
  replies_count: 0,
  votes_count: 0,
  voted: false,
  reactions: [],
  mine: true,
  can_delete: false,
  created_at: new Date().toISOString(),
  pending: true,
  ...more,
});

const unvoted = (labels: readonly string[]) => ({
  options: labels.map((label) => ({ label, votes: 0 })),
  my_vote: null,
  total: 0,
});

const nameOf = ({ roomId, root }: RoomPlace): string => `${roomId}/${root}`;

/** Those that are not empty. Whoever leaves a place and comes back finds there what has not been sent yet. */
const held = new Map<string, RoomSender>();
whenSignedOut(() => held.clear());

export const senderFor = (place: RoomPlace): RoomSender => held.get(nameOf(place)) ?? new RoomSender(place);

/** The user's messages on their way to a room. Each is shown at once, and arrives once and in its order. */
export class RoomSender {
  readonly store = createStore<SenderState>(() => ({ drafts: [], voices: [], waiting: [], taken: new Set() }));

  constructor(private readonly place: RoomPlace) {
    const isCurrent = sessionGuard();
    const name = nameOf(place);
    this.store.subscribe(({ drafts, voices, waiting }) => {
      if (isCurrent() && drafts.length + voices.length + waiting.length > 0) held.set(name, this);
      else if (held.get(name) === this) held.delete(name);
    });
  }

  /** Changes what stands in the text field, and waits behind it. */
  write(change: (drafts: Drafts) => Drafts): void {
    this.store.setState(({ drafts }) => ({ drafts: change(drafts) }));
  }

  /** Changes which recordings wait for another try. */
  keepVoices(change: (voices: readonly VoiceRecording[]) => readonly VoiceRecording[]): void {
    this.store.setState(({ voices }) => ({ voices: change(voices) }));
  }

  /** Rejects when the message was not taken. Another attempt at the same message has the same `key`. */
  post(input: SpaceMessageInput, key: string): Promise<void> {
    const { roomId, root } = this.place;
    const { body, kind = 'text', at, options } = input;
    const message = newMessage(this.place, { body, kind, at, ...(options && { poll: unvoted(options) }) });
    const more = root ? { parent_id: root } : {};
    return this.deliver(message, key, () => getApi().spaces.post(roomId, { ...input, ...more }));
  }

  postVoice({ uri, duration_ms, waveform }: VoiceRecording): Promise<void> {
    const { roomId, root } = this.place;
    const voice = { duration_ms: Math.round(duration_ms), waveform: waveform ?? null };
    const message = newMessage(this.place, { kind: 'voice', voice: { url: uri, ...voice } });
    return this.deliver(message, uri, () => getApi().spaces.postVoice(roomId, { uri, ...voice, parent_id: root }));
  }

  private async deliver(
    message: SpaceMessage,
    key: string,
    post: () => Promise<{ message: SpaceMessage }>,
  ): Promise<void> {
    const { place, store } = this;
    const outgoing = { message, since: newestHeld(place) };
    store.setState(({ waiting }) => ({ waiting: [...waiting, outgoing] }));
    const remove = () => store.setState(({ waiting }) => ({ waiting: waiting.filter((one) => one !== outgoing) }));
    try {
      const sent = await sendInOrder(`space-room:${place.roomId}`, () =>
        sendOnce({
          key,
          before: () => newestHeld(place),
          send: async () => (await post()).message,
          find: async (since) => this.find(message, since, await fetchSince(place, since)) ?? null,
        }),
      );
      changeRoom(place, (room) => withSent(room, sent));
      // The cache tells its readers in a timer of its own. Until then the message on its way stays.
      setTimeout(() => {
        store.setState(({ taken }) => ({ taken: new Set(taken).add(sent.id) }));
        remove();
      });
      this.lookAround(sent, outgoing.since).catch(() => {
        // The next poll asks again.
      });
      // The room beneath the thread counts the replies.
      if (place.root) void queryClient.invalidateQueries({ queryKey: keyOf({ ...place, root: null }), exact: true });
    } catch (error) {
      remove();
      throw error;
    }
  }

  /** Brings what others wrote meanwhile. Where a browser has sent the message twice by itself, the first one goes. */
  private async lookAround(sent: SpaceMessage, since: number): Promise<void> {
    await fetchNews(this.place);
    const earliest = Date.parse(sent.created_at) - REPEATED_MS;
    const twin = this.find(sent, since, heldRoom(this.place)?.messages);
    if (!twin || twin.id >= sent.id || Date.parse(twin.created_at) < earliest) return;
    await getApi().spaces.deleteMessage(twin.id);
    changeRoom(this.place, (room) => withoutMessage(room, twin.id));
  }

  private find(message: SpaceMessage, since: number, messages: readonly SpaceMessage[] = []) {
    return findSent(messages, message, since, this.store.getState().taken);
  }
}

/** The messages on their way whose copies have not come with a poll already. */
export function stillWaiting(
  messages: readonly SpaceMessage[],
  { waiting, taken }: Pick<SenderState, 'waiting' | 'taken'>,
): SpaceMessage[] {
  const claimed = new Set(taken);
  return waiting.flatMap(({ message, since }) => {
    const copy = findSent(messages, message, since, claimed);
    if (copy) claimed.add(copy.id);
    return copy ? [] : [message];
  });
}
