/*
 * Keeps calls between two people and among groups in memory and passes their signals on through
 * polling. Nothing runs on a timer: unanswered or abandoned calls are ended by settle and
 * settleGroup when somebody next looks, so code that reads a status must go through them first.
 * Signals get rising ids, and a client asks for those after the last id it has seen. The returned
 * CallNews lets the long poll and the room views read the same two maps. Group calls of
 * conversations and of rooms share one map, told apart by the sign of their key.
 */
import type {
  CallKind,
  CallRecord,
  CallSignal,
  GroupCallParticipant,
  GroupCallSignal,
  GroupCallState,
  IceServer,
  LiveGroupCall,
  SharePayload,
} from '@/api/records/calls';
import type { WaitAnswer } from '@/api/records/chat';
import type { RoomView } from '@/api/records/spaces';
import { type HttpCore, Refusal } from '../core.ts';
import type { Spaces } from '../spaces.ts';
import { iso } from '../views.ts';
import type { Account } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

// Sound and pictures go from browser to browser. The server only says who calls whom and carries the signals.

/** Nobody answers there, and nobody has to: test browsers reach each other directly. */
const ICE_SERVERS: IceServer[] = [{ urls: ['stun:127.0.0.1:3478'] }];
const ICE_TTL_S = 3600;

/**
 * A call starts as 'ringing' or 'busy'. Ringing turns into 'accepted', 'missed', 'declined' or
 * 'cancelled', and accepted into 'ended' or 'failed'. Once it is over, its status does not change
 * again.
 */
interface StoredCall {
  id: number;
  kind: CallKind;
  conversationId: number;
  caller: number;
  callee: number;
  status: string;
  endReason: string | null;
  startedAt: number;
  /**
   * Both directions in one list; from tells them apart and is taken off before a signal is sent
   * out.
   */
  signals: (CallSignal & { from: number })[];
  /**
   * Null while nobody shares a screen. One side at a time can hold it.
   */
  share: (SharePayload & { from: number }) | null;
  /** When each side asked last. */
  heard: Map<number, number>;
}

/**
 * One stay of a person in a group call. Joining again makes a new one with a new seq, which tells
 * the others that earlier connections are void.
 */
interface Presence {
  seq: number;
  mic: boolean;
  cam: boolean;
  heardAt: number;
}

interface StoredGroupCall {
  id: number;
  /** A conversation's id, or minus the id of a space's room. */
  key: number;
  kind: CallKind;
  startedAt: number;
  startedBy: number;
  /**
   * A Map keeps the order of joining, and participants lists people in that order.
   */
  people: Map<number, Presence>;
  /**
   * Unlike in a one-to-one call, every signal names its receiver, since there may be several.
   */
  signals: (GroupCallSignal & { to: number })[];
}

export interface CallSettings {
  ringSeconds: number;
  /** Whoever has not asked for so long is gone, in milliseconds. */
  staleMs: number;
}

/**
 * Everything but ringing and accepted counts as over, 'busy' included, so a busy call does not
 * keep anybody engaged.
 */
const isOver = ({ status }: StoredCall) => status !== 'ringing' && status !== 'accepted';
/**
 * Expects one of the call's two people: any id that is not the caller's gives the caller.
 */
const otherOf = (call: StoredCall, userId: number) => (call.caller === userId ? call.callee : call.caller);

export interface CallNews {
  /** What the long poll tells a user about calls. */
  newsFor(userId: number): Pick<WaitAnswer, 'signals' | 'group_calls'>;
  /** Who talks in a space's room. */
  voiceIn(roomId: number): RoomView['voice'];
}

export function addCallRoutes(core: HttpCore, spaces: Spaces, signed: Signed, settings: CallSettings): CallNews {
  const { world } = spaces;
  const calls = new Map<number, StoredCall>();
  const groupCalls = new Map<number, StoredGroupCall>();

  // One-to-one -----------------------------------------------------------------

  const ringLeft = (call: StoredCall) => Math.ceil((call.startedAt + settings.ringSeconds * 1000 - Date.now()) / 1000);

  // The first ending wins: a call that is over keeps its status and reason, so hanging up twice or
  // declining late changes nothing and wakes nobody.
  const end = (call: StoredCall, status: string, reason: string | null = null) => {
    if (isOver(call)) return;
    Object.assign(call, { status, endReason: reason });
    world.wake(call.caller);
    world.wake(call.callee);
  };

  /** Time ends a call that nobody answers, and one that a side has left without a word. */
  const settle = (call: StoredCall): StoredCall => {
    // The rest of the ringing time is rounded up: with 30 seconds, a call of 29.2 seconds has 1
    // left and goes on, and at 30 seconds it has 0 and is missed.
    if (call.status === 'ringing' && ringLeft(call) <= 0) end(call, 'missed', 'timeout');
    // One silent side is enough. Before acceptance the map is empty, and a side enters it with its
    // first poll of the accepted call.
    const isLeft = [...call.heard.values()].some((at) => Date.now() - at > settings.staleMs);
    if (call.status === 'accepted' && isLeft) end(call, 'failed', 'stale');
    return call;
  };

  // Settles before filtering, so a call whose time has run out no longer makes its people busy.
  const running = () => [...calls.values()].map(settle).filter((call) => !isOver(call));

  // The call as one of its two people sees it: role, peer and mine depend on userId. The share key
  // is present only in an accepted call, where null means that nobody shares.
  const view = (call: StoredCall, userId: number): CallRecord => {
    const peer = world.account(otherOf(call, userId));
    const { share } = call;
    return {
      id: call.id,
      kind: call.kind,
      status: call.status,
      end_reason: call.endReason,
      role: call.caller === userId ? 'caller' : 'callee',
      conversation_id: call.conversationId,
      peer: { id: peer.id, name: peer.name, avatar: peer.avatar, mirelo: false },
      ring_left: call.status === 'ringing' ? ringLeft(call) : null,
      ...(call.status === 'accepted' && { share: share && { ...share, mine: share.from === userId } }),
    };
  };

  const ringingFor = (userId: number) =>
    running()
      .filter((call) => call.callee === userId && call.status === 'ringing')
      .map((call) => view(call, userId));

  const callOf = (account: Account, id: string | undefined): StoredCall => {
    const call = calls.get(Number(id));
    if (!call) throw new Refusal(404, 'Arama bulunamadı.');
    if (call.caller !== account.id && call.callee !== account.id) throw new Refusal(403, 'Bu arama sizin değil.');
    // Settling here means that the routes below judge the present status: a call whose ringing
    // time has passed is already 'missed' when accept looks at it.
    return settle(call);
  };

  core.route(
    'GET',
    '/calls/ringing',
    signed((_call, account) => ({ calls: ringingFor(account.id) })),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/calls',
    signed(({ params, body }, account) => {
      const { conversation } = world.conversationOf(account.id, Number(params[0]));
      const callee = [...conversation.members.keys()].find((id) => id !== account.id);
      // Only conversations whose kind begins with 'direct' and that have a second member can be
      // called; the others have group calls.
      if (!conversation.kind.startsWith('direct') || callee === undefined)
        throw new Refusal(422, 'Burada arama yapılamaz.');
      const answer = (call: StoredCall, incoming = false) => ({
        call: view(call, account.id),
        ice_servers: ICE_SERVERS,
        ice_ttl: ICE_TTL_S,
        incoming,
      });
      // Only the other person's calls are looked at. A call that the asking account already has
      // elsewhere does not stand in the way.
      const theirs = running().filter((one) => one.caller === callee || one.callee === callee);
      // Two people calling each other at the same moment meet in one call. If A already rings B
      // when B calls A, B gets A's call back with incoming set, and no second call is made.
      const crossing = theirs.find((one) => one.callee === account.id && one.status === 'ringing');
      if (crossing) return answer(crossing, true);

      // A busy call is stored as well, so the caller can still ask for it by id. It is over from
      // the start.
      const call: StoredCall = {
        id: world.nextId(),
        kind: body.kind === 'video' ? 'video' : 'audio',
        conversationId: conversation.id,
        caller: account.id,
        callee,
        status: theirs.length ? 'busy' : 'ringing',
        endReason: null,
        startedAt: Date.now(),
        signals: [],
        share: null,
        heard: new Map(),
      };
      calls.set(call.id, call);
      // On busy the other person is not woken and hears nothing of the attempt.
      if (!theirs.length) world.wake(callee);
      return answer(call);
    }),
  );

  core.route(
    'POST',
    '/calls/{}/accept',
    signed(({ params }, account) => {
      const call = callOf(account, params[0]);
      // Only the person called can accept, and only once, because the status is no longer
      // 'ringing' afterwards.
      if (call.callee !== account.id || call.status !== 'ringing')
        throw new Refusal(409, 'Bu arama artık yanıtlanamaz.', 'conflict');
      // No wake is sent; the caller sees the new status when polling the call.
      call.status = 'accepted';
      return { ice_servers: ICE_SERVERS, ice_ttl: ICE_TTL_S };
    }),
  );

  core.route(
    'POST',
    '/calls/{}/decline',
    signed(({ params }, account) => end(callOf(account, params[0]), 'declined')),
  );

  core.route(
    'POST',
    '/calls/{}/hangup',
    signed(({ params, body }, account) => {
      const call = callOf(account, params[0]);
      const reason = String(body.reason);
      // In an accepted call the reason 'hangup' gives 'ended' and any other gives 'failed'. Before
      // that, the side decides: the caller cancels, the callee declines.
      if (call.status === 'accepted') end(call, reason === 'hangup' ? 'ended' : 'failed', reason);
      else end(call, call.caller === account.id ? 'cancelled' : 'declined', reason);
    }),
  );

  core.route(
    'GET',
    '/calls/{}',
    signed(({ params, query }, account) => {
      const call = callOf(account, params[0]);
      // Polling is the sign of life that settle looks for. It counts from acceptance on, so
      // ringing time cannot make a side stale.
      if (call.status === 'accepted') call.heard.set(account.id, Date.now());
      // Without the parameter Number(null) gives 0, and all signals from the other side are
      // returned.
      const after = Number(query.get('after'));
      const signals = call.signals.filter(({ id, from }) => from !== account.id && id > after);
      return { call: view(call, account.id), signals: signals.map(({ from: _from, ...signal }) => signal) };
    }),
  );

  core.route(
    'POST',
    '/calls/{}/signals',
    signed(({ params, body }, account) => {
      const call = callOf(account, params[0]);
      for (const signal of body.signals as CallSignal[]) {
        if (signal.type === 'share') {
          // While one side shares, a share signal from the other is refused. The sharing side may
          // send a new one, which replaces its share, or one without on, which ends it.
          if (call.share && call.share.from !== account.id)
            throw new Refusal(409, 'Karşı taraf şu anda ekran paylaşıyor.', 'conflict');
          call.share = signal.payload?.on ? { ...signal.payload, from: account.id } : null;
        }
        // id and from stand after the spread, so values sent by the client under these names are
        // overwritten.
        call.signals.push({ ...signal, id: world.nextId(), from: account.id });
      }
    }),
  );

  core.route(
    'GET',
    '/calls/{}/ice',
    signed(() => ({ ice_servers: ICE_SERVERS, ice_ttl: ICE_TTL_S })),
  );
  core.route(
    'POST',
    '/calls/{}/share-stats',
    signed(({ body }) => ({ ok: true, n: (body.samples as unknown[]).length })),
  );

  // Group calls ----------------------------------------------------------------

  const ICE_OF_GROUPS = { ice: ICE_SERVERS, ice_ttl: ICE_TTL_S };

  /** Members hear at once who comes and goes. */
  const tellMembers = ({ key }: StoredGroupCall) => {
    // Rooms have negative keys and are not found among the conversations, so nobody is told about
    // them here.
    const conversation = world.conversations.get(key);
    if (conversation) world.touch(conversation);
  };

  const leave = (call: StoredGroupCall, userId: number) => {
    // Map.delete gives false for somebody who is not in the call, so leaving twice does not tell
    // the members twice.
    if (!call.people.delete(userId)) return;
    tellMembers(call);
  };

  const settleGroup = (call: StoredGroupCall): StoredGroupCall => {
    // Removing entries while walking through a Map is allowed in JavaScript, and the rest are
    // still visited.
    for (const [id, { heardAt }] of call.people) if (Date.now() - heardAt > settings.staleMs) leave(call, id);
    return call;
  };

  const participants = (call: StoredGroupCall): GroupCallParticipant[] =>
    [...call.people].map(([id, { seq, mic, cam }]) => {
      const { name, avatar, username } = world.account(id);
      return { id, seq, name, avatar, handle: username, mic, cam, mirelo: false };
    });

  // Also answers somebody who is not in the call: joined is false and me is null. A call without
  // people reads as 'ended'.
  const groupState = (call: StoredGroupCall, userId: number, after: number): GroupCallState => {
    const me = call.people.get(userId);
    return {
      call: {
        id: call.id,
        kind: call.kind,
        max: call.kind === 'video' ? 6 : 8,
        started_at: iso(call.startedAt),
        status: call.people.size ? 'active' : 'ended',
      },
      joined: me !== undefined,
      me: me ? { id: userId, seq: me.seq } : null,
      participants: participants(call),
      signals: call.signals.filter(({ id, to }) => to === userId && id > after).map(({ to: _to, ...signal }) => signal),
    };
  };

  const join = (account: Account, key: number, kind: CallKind) => {
    // A call that everybody has left is not taken up again; the next person to join starts a new
    // one with a new id.
    let call = [...groupCalls.values()].map(settleGroup).find((one) => one.key === key && one.people.size);
    if (!call) {
      const startedAt = Date.now();
      call = { id: world.nextId(), key, kind, startedAt, startedBy: account.id, people: new Map(), signals: [] };
      groupCalls.set(call.id, call);
    }
    // Whoever joins again is new to the others, and nothing said to the earlier presence reaches this one.
    call.people.delete(account.id);
    const seq = world.nextId();
    // An existing call keeps its kind, but the camera starts according to the kind this person
    // asked for, and stays off in rooms.
    call.people.set(account.id, { seq, mic: true, cam: key >= 0 && kind === 'video', heardAt: Date.now() });
    tellMembers(call);
    // seq and signal ids come from the same counter, so passing seq as the lower limit leaves out
    // everything sent before this join.
    return { ...groupState(call, account.id, seq), ...ICE_OF_GROUPS };
  };

  const groupCallOf = (id: string | undefined): StoredGroupCall => {
    const call = groupCalls.get(Number(id));
    if (!call) throw new Refusal(404, 'Arama bulunamadı.');
    return settleGroup(call);
  };

  core.route(
    'POST',
    '/chat/conversations/{}/group-call',
    signed(({ params, body }, account) => {
      const { conversation } = world.conversationOf(account.id, Number(params[0]));
      return join(account, conversation.id, body.kind === 'video' ? 'video' : 'audio');
    }),
  );
  // The room's id is negated so that it cannot meet a conversation's id in the shared map.
  core.route(
    'POST',
    '/community/spaces/rooms/{}/voice',
    signed(({ params }, account) => join(account, -spaces.roomPlaceOf(account, Number(params[0])).room.id, 'audio')),
  );

  core.route(
    'GET',
    '/chat/group-calls/{}',
    signed(({ params, query }, account) => {
      const call = groupCallOf(params[0]);
      const me = call.people.get(account.id);
      // Somebody polling too late has been removed by groupCallOf and is not put back. With
      // staleMs at 10,000, a poll after 12 seconds gets joined false, and the person has to join
      // again.
      if (me) Object.assign(me, { heardAt: Date.now(), mic: query.get('mic') === '1', cam: query.get('cam') === '1' });
      return groupState(call, account.id, Number(query.get('after')));
    }),
  );

  core.route(
    'POST',
    '/chat/group-calls/{}/signals',
    signed(({ params, body }, account) => {
      const call = groupCallOf(params[0]);
      if (!call.people.has(account.id)) throw new Refusal(403, 'Bu aramada değilsiniz.');
      // The receiver comes from the signal itself, while id and sender are set here.
      for (const signal of body.signals as (GroupCallSignal & { to: number })[])
        call.signals.push({ ...signal, id: world.nextId(), from: account.id });
    }),
  );
  core.route(
    'POST',
    '/chat/group-calls/{}/leave',
    signed(({ params }, account) => leave(groupCallOf(params[0]), account.id)),
  );
  core.route(
    'GET',
    '/chat/group-calls/{}/ice',
    signed(() => ICE_OF_GROUPS),
  );

  // How a conversation's call shows to a member, joined or not. Here ring_left stops at 0, since a
  // group call goes on after its ringing time.
  const liveView = (call: StoredGroupCall, userId: number): LiveGroupCall => ({
    id: call.id,
    conversation_id: call.key,
    kind: call.kind,
    title: world.conversations.get(call.key)?.title ?? '',
    ring_left: Math.max(0, Math.ceil((call.startedAt + settings.ringSeconds * 1000 - Date.now()) / 1000)),
    joined: call.people.has(userId),
    count: call.people.size,
    started_by: { id: call.startedBy, name: world.account(call.startedBy).name },
    people: participants(call),
  });

  return {
    newsFor(userId) {
      const signals = ringingFor(userId).map((call) => ({ call }));
      // Rooms drop out because no conversation has their negative key. Empty calls and those of
      // conversations the user is not in drop out as well.
      const live = [...groupCalls.values()]
        .map(settleGroup)
        .filter((call) => call.people.size && world.conversations.get(call.key)?.members.has(userId));
      // The signals key is left out when nothing rings, while group_calls is there even as an
      // empty list.
      return { ...(signals.length && { signals }), group_calls: live.map((call) => liveView(call, userId)) };
    },
    voiceIn(roomId) {
      // Looks for the negated id, as the voice route stored it. When nobody talks the answer is
      // null, not an empty list.
      const call = [...groupCalls.values()].map(settleGroup).find((one) => one.key === -roomId && one.people.size);
      if (!call) return null;
      const people = participants(call).map(({ id, name, avatar, mic, cam }) => ({ id, name, avatar, mic, cam }));
      return { call_id: call.id, count: people.length, people };
    },
  };
}
