import type { IceServer } from './chat';
import type { CallKind } from './chatMessages';

export type { CallKind, IceServer };

export interface IceAnswer {
  ice_servers?: IceServer[];
  /** Lifetime of the credentials in seconds. */
  ice_ttl?: number | null;
}

/** The JSON form of an ICE candidate. */
export interface IceCandidateRecord {
  candidate?: string;
  sdpMid?: string | null;
  sdpMLineIndex?: number | null;
  usernameFragment?: string | null;
}

// One-to-one calls -----------------------------------------------------------

export type CallStatus = 'ringing' | 'accepted' | 'declined' | 'missed' | 'cancelled' | 'busy' | 'failed';

export type HangupReason = 'hangup' | 'network' | 'failed';

export interface CallPeer {
  id: number;
  name: string;
  avatar?: string | null;
  /** Staff of the product. */
  mirelo?: boolean;
}

export interface CallRecord {
  id: number;
  kind: CallKind;
  /** Anything that is no `CallStatus` is an ended call. */
  status: CallStatus | (string & {});
  end_reason: string | null;
  role: 'caller' | 'callee';
  conversation_id: number;
  peer: CallPeer | null;
  /** Seconds that the call still rings. */
  ring_left?: number | null;
  /** The screen share that runs in an accepted call. */
  share?: (SharePayload & { mine?: boolean }) | null;
  answered_at?: string | null;
  connected_at?: string | null;
  duration?: number | null;
  cross?: boolean;
  support?: boolean;
}

export type ShareWireMode = 'film' | 'text';

/** Tells the other side about a screen share. `on` false comes alone. */
export interface SharePayload {
  on?: boolean;
  stream?: string | null;
  mode?: ShareWireMode;
  width?: number | null;
  height?: number | null;
  fps?: number | null;
  audio?: boolean;
}

export type OutgoingCallSignal =
  | { type: 'offer'; payload: { type: 'offer'; sdp: string } }
  | { type: 'answer'; payload: { type: 'answer'; sdp: string } }
  | { type: 'ice'; payload: { c: IceCandidateRecord[] } }
  | { type: 'state'; payload: { cam: boolean; mic: boolean } }
  | { type: 'share'; payload: SharePayload };

/**
 * What a received signal may carry. Older apps send a single candidate in place
 * of the list `c`, and `camera` and `muted` in place of `cam` and `mic`.
 */
export interface CallSignalPayload extends SharePayload, IceCandidateRecord {
  type?: string;
  sdp?: string;
  c?: IceCandidateRecord[];
  cam?: boolean;
  mic?: boolean;
  camera?: boolean;
  muted?: boolean;
}

export interface CallSignal {
  /** Grows within a call; the poll's cursor. */
  id: number;
  type: OutgoingCallSignal['type'] | (string & {});
  payload?: CallSignalPayload | null;
}

export interface CallStartAnswer extends IceAnswer {
  call: CallRecord;
  /** The other side is calling already: `call` is that call. */
  incoming?: boolean;
}

export interface CallStateAnswer {
  call?: CallRecord;
  signals?: CallSignal[];
}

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

export interface ShareStatsAnswer {
  ok: boolean;
  /** Samples stored. */
  n: number;
}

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

// Group calls ----------------------------------------------------------------

export interface GroupCallParticipant {
  id: number;
  /** New with every join; the greater one of two offers. */
  seq: number;
  name: string;
  avatar: string | null;
  handle?: string | null;
  mic: boolean;
  /** In a voice room: shares the screen. */
  cam: boolean;
  mirelo?: boolean;
}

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

export interface GroupCallSignal {
  id: number;
  /** The sender's participant id. */
  from: number;
  type: OutgoingGroupSignal['type'] | (string & {});
  payload?: {
    fs?: number;
    ts?: number;
    type?: string;
    sdp?: string;
    fresh?: boolean;
    c?: IceCandidateRecord[];
  } | null;
}

export interface GroupCallIce {
  ice?: IceServer[];
  ice_ttl?: number | null;
}

/** The servers come with the answer to a join only. */
export interface GroupCallState extends GroupCallIce {
  call: {
    id: number;
    kind: CallKind;
    max: number;
    started_at?: string;
    status: string;
  };
  joined: boolean;
  me?: { id: number; seq: number } | null;
  participants: GroupCallParticipant[];
  signals?: GroupCallSignal[];
}

/** A running group call in one of the user's conversations. */
export interface LiveGroupCall {
  id: number;
  conversation_id: number;
  kind: CallKind;
  title: string;
  /** Seconds that it still rings for the user. */
  ring_left: number;
  joined: boolean;
  count: number;
  started_by: { id: number; name: string };
  people: Partial<GroupCallParticipant>[];
}

/** A key is a conversation's id, or minus the id of a space room. */
export interface GroupCallOperations {
  groupCallJoin(key: number, kind: CallKind): Promise<GroupCallState>;
  groupCallState(groupCallId: number, after: number, mic: boolean, cam: boolean): Promise<GroupCallState>;
  groupCallSignals(groupCallId: number, signals: readonly OutgoingGroupSignal[]): Promise<void>;
  groupCallLeave(groupCallId: number): Promise<void>;
  groupCallIce(groupCallId: number): Promise<GroupCallIce>;
}
