/*
 * Turns call answers of unknown shape into typed records: ICE servers, one-to-one calls with their
 * signals, and group calls with their participants. Each reader is built by record from field
 * readers as the module loads, so the small shared pieces must stand above the readers that use
 * them. Field sets kept as plain objects are spread into several records, while the finished
 * readers are nested. The chat readers reuse callRecord, iceServer and liveGroupCall for
 * configuration and waiting answers.
 */
import type {
  CallPeer,
  CallRecord,
  CallSignal,
  CallSignalPayload,
  CallStartAnswer,
  CallStateAnswer,
  GroupCallIce,
  GroupCallParticipant,
  GroupCallSignal,
  GroupCallState,
  IceAnswer,
  IceCandidateRecord,
  IceServer,
  LiveGroupCall,
  SharePayload,
  ShareStatsAnswer,
  ShareWireMode,
} from '../records/calls';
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
  or,
  orAbsent,
  orNull,
  part,
  record,
  text,
  textOrNull,
} from './core';
import { callKind } from './messages';

/**
 * A single string passes asText and stays a string. An array gets nothing from asText, so ?? moves
 * on to asList and the result is an array. Users of urls must therefore handle both forms.
 */
export const iceServer = record<IceServer>({
  urls: needed<string | string[]>((value) => asText(value) ?? asList(asText)(value)),
  username: asText,
  credential: asText,
});

const iceFields = { ice_servers: asList(iceServer), ice_ttl: orAbsent(asNumber) };

export const iceAnswer = record<IceAnswer>(iceFields);

/**
 * Spread into the payload of a one-to-one signal as well as used for candidate, because a signal
 * may hold one candidate directly or several under c. An sdpMLineIndex of 0 is the first media
 * line, so test it for absence and not for truth.
 */
const candidateFields = {
  candidate: asText,
  sdpMid: orAbsent(asText),
  sdpMLineIndex: orAbsent(asNumber),
  usernameFragment: orAbsent(asText),
};

const candidate = record<IceCandidateRecord>(candidateFields);

// One-to-one calls -----------------------------------------------------------

const shareFields = {
  on: asFlag,
  stream: orAbsent(asText),
  mode: oneOf<ShareWireMode>({ film: 1, text: 1 }),
  width: orAbsent(asNumber),
  height: orAbsent(asNumber),
  fps: orAbsent(asNumber),
  audio: asFlag,
};

/**
 * An unknown or missing role becomes callee, and an unknown kind becomes audio through callKind.
 * The status stays open text, so a new status reaches the caller unchanged.
 */
export const callRecord = record<CallRecord>({
  id,
  kind: callKind,
  status: text,
  end_reason: textOrNull,
  role: or(oneOf<CallRecord['role']>({ caller: 1, callee: 1 }), 'callee'),
  conversation_id: number,
  peer: orNull(record<CallPeer>({ id, name: line, avatar: orAbsent(asText), mirelo: asFlag })),
  ring_left: orAbsent(asNumber),
  share: orAbsent(record<SharePayload & { mine?: boolean }>({ ...shareFields, mine: asFlag })),
  answered_at: orAbsent(asText),
  connected_at: orAbsent(asText),
  duration: orAbsent(asNumber),
  cross: asFlag,
  support: asFlag,
});

export const callStart = record<CallStartAnswer>({ ...iceFields, call: needed(callRecord), incoming: asFlag });

/**
 * One flat payload serves each type of signal. Nothing here ties the outer type to the fields that
 * must be present, so check sdp, candidate or c before using it.
 */
const callSignal = record<CallSignal>({
  id,
  type: text,
  payload: orAbsent(
    record<CallSignalPayload>({
      ...shareFields,
      ...candidateFields,
      type: asText,
      sdp: asText,
      c: asList(candidate),
      cam: asFlag,
      mic: asFlag,
      camera: asFlag,
      muted: asFlag,
    }),
  ),
});

export const callState = record<CallStateAnswer>({ call: callRecord, signals: asList(callSignal) });

export const shareStatsAnswer = record<ShareStatsAnswer>({ ok: flag, n: number });

// Group calls ----------------------------------------------------------------

const participant = record<GroupCallParticipant>({
  id,
  seq: number,
  name: line,
  avatar: textOrNull,
  handle: orAbsent(asText),
  mic: flag,
  cam: flag,
  mirelo: asFlag,
});

/**
 * Unlike a one-to-one signal, the payload has no single candidate fields: candidates come in the
 * list c.
 */
const groupSignal = record<GroupCallSignal>({
  id,
  from: id,
  type: text,
  payload: orAbsent(
    record<NonNullable<GroupCallSignal['payload']>>({
      fs: asNumber,
      ts: asNumber,
      type: asText,
      sdp: asText,
      fresh: asFlag,
      c: asList(candidate),
    }),
  ),
});

/**
 * Same content as iceFields, but group calls send the servers under ice and not ice_servers, so
 * the two sets cannot be swapped.
 */
const groupIceFields = { ice: asList(iceServer), ice_ttl: orAbsent(asNumber) };

export const groupCallIce = record<GroupCallIce>(groupIceFields);

export const groupCallState = record<GroupCallState>({
  ...groupIceFields,
  call: needed(record<GroupCallState['call']>({ id, kind: callKind, max: number, started_at: asText, status: text })),
  joined: flag,
  me: orAbsent(record<{ id: number; seq: number }>({ id, seq: number })),
  participants: list(participant),
  signals: asList(groupSignal),
});

/**
 * The people are partial, so a name or seq may be missing. The count is its own field and need not
 * equal the length of people.
 */
export const liveGroupCall = record<LiveGroupCall>({
  id,
  conversation_id: id,
  kind: callKind,
  title: line,
  ring_left: number,
  joined: flag,
  count: number,
  started_by: part(record<LiveGroupCall['started_by']>({ id: number, name: line })),
  people: list(
    record<Partial<GroupCallParticipant>>({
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
