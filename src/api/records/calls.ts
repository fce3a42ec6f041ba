import { type CallKind, callKind } from './chatMessages';
import {
  asFlag,
  asLine,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  oneOf,
  open,
  or,
  orAbsent,
  orNull,
  part,
  type Read,
  record,
  text,
  textOrNull,
} from './core';

export type { CallKind };

export const iceServer = record({
  urls: needed<string | string[]>((value) => asText(value) ?? asList(asText)(value)),
  username: asText,
  credential: asText,
});
export type IceServer = Read<typeof iceServer>;

const iceFields = {
  ice_servers: asList(iceServer),
  /** Lifetime of the credentials in seconds. */
  ice_ttl: orAbsent(asNumber),
};

export const iceAnswer = record(iceFields);
export type IceAnswer = Read<typeof iceAnswer>;

const candidateFields = {
  candidate: asText,
  sdpMid: orAbsent(asText),
  sdpMLineIndex: orAbsent(asNumber),
  usernameFragment: orAbsent(asText),
};

/** The JSON form of an ICE candidate. */
const candidate = record(candidateFields);
export type IceCandidateRecord = Read<typeof candidate>;

// One-to-one calls -----------------------------------------------------------

const shareMode = oneOf('film', 'text');
export type ShareWireMode = Read<typeof shareMode>;

const shareFields = {
  on: asFlag,
  stream: orAbsent(asText),
  mode: shareMode,
  width: orAbsent(asNumber),
  height: orAbsent(asNumber),
  fps: orAbsent(asNumber),
  audio: asFlag,
};

/** Tells the other side about a screen share. `on` false comes alone. */
const sharePayload = record(shareFields);
export type SharePayload = Read<typeof sharePayload>;

export type CallStatus = 'ringing' | 'accepted' | 'declined' | 'missed' | 'cancelled' | 'busy' | 'failed';

export type HangupReason = 'hangup' | 'network' | 'failed';

const callPeer = record({
  id,
  name: line,
  avatar: orAbsent(asText),
  /** Staff of the product. */
  mirelo: asFlag,
});
export type CallPeer = Read<typeof callPeer>;

export const callRecord = record({
  id,
  kind: callKind,
  /** Anything that is no `CallStatus` is an ended call. */
  status: or(open<CallStatus>(), ''),
  end_reason: textOrNull,
  role: or(oneOf('caller', 'callee'), 'callee'),
  conversation_id: number,
  peer: orNull(callPeer),
  /** Seconds that the call still rings. */
  ring_left: orAbsent(asNumber),
  /** The screen share that runs in an accepted call. */
  share: orAbsent(record({ ...shareFields, mine: asFlag })),
  answered_at: orAbsent(asText),
  connected_at: orAbsent(asText),
  duration: orAbsent(asNumber),
  cross: asFlag,
  support: asFlag,
});
export type CallRecord = Read<typeof callRecord>;

export type OutgoingCallSignal =
  | { type: 'offer'; payload: { type: 'offer'; sdp: string } }
  | { type: 'answer'; payload: { type: 'answer'; sdp: string } }
  | { type: 'ice'; payload: { c: IceCandidateRecord[] } }
  | { type: 'state'; payload: { cam: boolean; mic: boolean } }
  | { type: 'share'; payload: SharePayload };

export const callStart = record({
  ...iceFields,
  call: needed(callRecord),
  /** The other side is calling already: `call` is that call. */
  incoming: asFlag,
});
export type CallStartAnswer = Read<typeof callStart>;

/**
 * What a received signal may carry. Older apps send a single candidate in place
 * of the list `c`, and `camera` and `muted` in place of `cam` and `mic`.
 */
const callSignalPayload = record({
  ...shareFields,
  ...candidateFields,
  type: asText,
  sdp: asText,
  c: asList(candidate),
  cam: asFlag,
  mic: asFlag,
  camera: asFlag,
  muted: asFlag,
});
export type CallSignalPayload = Read<typeof callSignalPayload>;

const callSignal = record({
  /** Grows within a call; the poll's cursor. */
  id,
  type: or(open<OutgoingCallSignal['type']>(), ''),
  payload: orAbsent(callSignalPayload),
});
export type CallSignal = Read<typeof callSignal>;

export const callState = record({ call: callRecord, signals: asList(callSignal) });
export type CallStateAnswer = Read<typeof callState>;

/** One measurement of a screen share, in the order in which its fields are sent. */
export interface ShareStatsSample {
  role: 'sender' | 'receiver';
  mode: ShareWireMode;
  /** Seconds since the share began. */
  t: number;
  codec: string | null;
  impl: string | null;
  hw: boolean | null;
  fps: number;
  src_fps: number | null;
  w: number;
  h: number;
  kbps: number;
  target_kbps: number | null;
  aob_kbps: number | null;
  max_kbps: number | null;
  rtt_ms: number;
  jitter_ms: number;
  loss_pct: number;
  nack: number | null;
  pli: number | null;
  fir: number | null;
  keyframes: number | null;
  dropped: number | null;
  freezes: number | null;
  freeze_ms: number | null;
  qlr: string | null;
  rung: string | null;
  profile: 'tcp' | 'udp' | null;
  local: string | null;
  remote: string | null;
  proto: string | null;
  relay_proto: string | null;
  ui: string | null;
}

export interface ShareStatsInput {
  platform: 'android';
  samples: ShareStatsSample[];
}

export const shareStatsAnswer = record({
  ok: flag,
  /** Samples stored. */
  n: number,
});
export type ShareStatsAnswer = Read<typeof shareStatsAnswer>;

// Group calls ----------------------------------------------------------------

const participant = record({
  id,
  /** New with every join; the greater one of two offers. */
  seq: number,
  name: line,
  avatar: textOrNull,
  handle: orAbsent(asText),
  mic: flag,
  /** In a voice room: shares the screen. */
  cam: flag,
  mirelo: asFlag,
});
export type GroupCallParticipant = Read<typeof participant>;

/** Sequence numbers of sender and target, so that signals of an earlier presence are dropped. */
interface GroupSignalStamp {
  fs: number;
  ts: number;
}

export type OutgoingGroupSignal = { to: number } & (
  | { type: 'offer'; payload: GroupSignalStamp & { type: 'offer'; sdp: string; fresh: boolean } }
  | { type: 'answer'; payload: GroupSignalStamp & { type: 'answer'; sdp: string } }
  | { type: 'ice'; payload: GroupSignalStamp & { c: IceCandidateRecord[] } }
);

const groupSignal = record({
  id,
  /** The sender's participant id. */
  from: id,
  type: or(open<OutgoingGroupSignal['type']>(), ''),
  payload: orAbsent(
    record({
      fs: asNumber,
      ts: asNumber,
      type: asText,
      sdp: asText,
      fresh: asFlag,
      c: asList(candidate),
    }),
  ),
});
export type GroupCallSignal = Read<typeof groupSignal>;

const groupIceFields = { ice: asList(iceServer), ice_ttl: orAbsent(asNumber) };

export const groupCallIce = record(groupIceFields);
export type GroupCallIce = Read<typeof groupCallIce>;

/** The servers come with the answer to a join only. */
export const groupCallState = record({
  ...groupIceFields,
  call: needed(record({ id, kind: callKind, max: number, started_at: asText, status: text })),
  joined: flag,
  me: orAbsent(record({ id, seq: number })),
  participants: list(participant),
  signals: asList(groupSignal),
});
export type GroupCallState = Read<typeof groupCallState>;

/** A running group call in one of the user's conversations. */
export const liveGroupCall = record({
  id,
  conversation_id: id,
  kind: callKind,
  title: line,
  /** Seconds that it still rings for the user. */
  ring_left: number,
  joined: flag,
  count: number,
  started_by: part(record({ id: number, name: line })),
  people: list(
    record({
      id: asNumber,
      seq: asNumber,
      name: asLine,
      avatar: orAbsent(asText),
      handle: orAbsent(asText),
      mic: asFlag,
      cam: asFlag,
      mirelo: asFlag,
    }),
  ),
});
export type LiveGroupCall = Read<typeof liveGroupCall>;

export interface CallOperations {
  /** The calls that ring for the user. */
  ringing(): Promise<CallRecord[]>;
  startCall(conversationId: number, kind: CallKind): Promise<CallStartAnswer>;
  acceptCall(callId: number): Promise<IceAnswer>;
  declineCall(callId: number): Promise<void>;
  hangupCall(callId: number, reason?: HangupReason): Promise<void>;
  /** `up` tells the server that the media path is alive. */
  callState(callId: number, after: number, up: boolean): Promise<CallStateAnswer>;
  sendSignals(callId: number, signals: readonly OutgoingCallSignal[]): Promise<void>;
  callIce(callId: number): Promise<IceAnswer>;
  shareStats(callId: number, input: ShareStatsInput): Promise<ShareStatsAnswer>;
}

/** A key is a conversation's id, or minus the id of a space room. */
export interface GroupCallOperations {
  groupCallJoin(key: number, kind: CallKind): Promise<GroupCallState>;
  groupCallState(groupCallId: number, after: number, mic: boolean, cam: boolean): Promise<GroupCallState>;
  groupCallSignals(groupCallId: number, signals: readonly OutgoingGroupSignal[]): Promise<void>;
  groupCallLeave(groupCallId: number): Promise<void>;
  groupCallIce(groupCallId: number): Promise<GroupCallIce>;
}
