// The native sides of calls: two phones are connected as soon as each has heard what the other wants.
import type { Device } from './device.ts';
import type { Any, Props } from './views.ts';

/**
 * Both descriptions start out undefined, and only the two set-description calls fill them. The
 * order of transceivers matters, since their positions serve as mids.
 */
interface Connection {
  transceivers: Props[];
  local?: Props;
  remote?: Props;
  isConnected: boolean;
}

/** The view that shows a call's video, as the package's native side describes it. */
export const VIDEO_VIEW = {
  bubblingEventTypes: {},
  directEventTypes: { topDimensionsChange: { registrationName: 'onDimensionsChange' } },
  NativeProps: {
    streamURL: 'String',
    mirror: 'boolean',
    objectFit: 'String',
    zOrder: 'number',
    onDimensionsChange: 'boolean',
  },
  Commands: {},
  Constants: {},
};

/**
 * Shared by every sender, receiver and state reply, so it must not be changed in place.
 */
const SENT = {
  transactionId: 't',
  encodings: [{ active: true, maxBitrate: 1_000_000 }],
  codecs: [],
  headerExtensions: [],
  rtcp: { cname: '', reducedSize: false },
  degradationPreference: 'BALANCED',
};
const H264 = { mimeType: 'video/H264', clockRate: 90_000, sdpFmtpLine: 'profile-level-id=42e01f;packetization-mode=1' };
const CODECS = { codecs: [{ mimeType: 'video/VP8', clockRate: 90_000 }, H264], headerExtensions: [] };
/**
 * Its mid and line index point to the first line that descriptionOf writes, however many lines
 * there are.
 */
const CANDIDATE = { candidate: 'candidate:1 1 udp 1 10.0.0.1 9 typ host', sdpMLineIndex: 0, sdpMid: '0' };
const SOUND = { availableAudioDeviceList: '["SPEAKER_PHONE","EARPIECE"]', selectedAudioDevice: 'EARPIECE' };

const newId = (name: string) => `${name}-${crypto.randomUUID()}`;

/**
 * The transceiver and its sender share one id. The receiver's track exists from the start, before
 * the other side has described anything, while the sender has a track key only if a track is
 * given.
 */
function newTransceiver(peerConnectionId: number, kind: string, track?: Props, direction = 'sendrecv'): Props {
  const id = newId('sender');
  const theirs = { id: newId('track'), kind, enabled: true, readyState: 'live', remote: true, peerConnectionId };
  return {
    id,
    peerConnectionId,
    isStopped: false,
    direction,
    currentDirection: null,
    mid: null,
    sender: { id, peerConnectionId, rtpParameters: SENT, ...(track && { track }) },
    receiver: {
      id: newId('receiver'),
      peerConnectionId,
      track: { ...theirs, settings: {}, constraints: {} },
      rtpParameters: SENT,
    },
  };
}

/** What one side wants, one line for each sound or picture. */
const descriptionOf = ({ transceivers }: Connection, type: string): Props => {
  // The mid is the position in the list: sound added before a picture gives m=audio with a=mid:0,
  // then m=video with a=mid:1. stateOf counts the same way, so the two must stay in step.
  const lines = transceivers.map(
    ({ receiver }, mid) => `m=${receiver.track.kind} 9 UDP/TLS/RTP/SAVPF 96\r\na=mid:${mid}\r\na=sendrecv\r\n`,
  );
  return { type, sdp: `v=0\r\n${lines.join('')}` };
};

/**
 * Keeps the connections and tracks of one device in closures, so two devices share neither. Every
 * call that looks up a connection to change or describe it needs peerConnectionInit first.
 */
export function callModules(device: Device): Record<string, Props> {
  const connections = new Map<number, Connection>();
  // Holds only what getUserMedia has made; tracks of the other side live in their receivers.
  const tracks = new Map<string, Props>();
  const own = (value: Any) => device.app.own(value);
  const answer = (value?: Any) => device.app.promise(value);
  // Goes through the device's timer queue, so the app hears these events after the current native
  // call has returned, in the order they were told.
  const tell = (pcId: number, event: string, facts: Props) => device.emit(`peerConnection${event}`, { pcId, ...facts });

  // The current direction is null until the connection stands, then sendrecv, whatever direction
  // was asked for.
  const stateOf = ({ transceivers, isConnected }: Connection) =>
    transceivers.map(({ id, isStopped }, mid) => ({
      transceiverId: id,
      mid: String(mid),
      isStopped,
      currentDirection: isConnected ? 'sendrecv' : null,
      senderRtpParameters: SENT,
      receiverRtpParameters: SENT,
    }));
  const add = (pcId: number, kind: string, track?: Props, direction?: string) => {
    const { transceivers } = connections.get(pcId)!;
    const transceiver = newTransceiver(pcId, kind, track, direction);
    transceivers.push(transceiver);
    // Counted after the push, so the first transceiver has order 1.
    return { transceiverOrder: transceivers.length, transceiver, sender: transceiver.sender };
  };
  // Called after either description is set; whichever comes second connects. The flag keeps later
  // rounds of descriptions from telling of it again.
  const connect = (pcId: number) => {
    const connection = connections.get(pcId)!;
    if (!connection.local || !connection.remote || connection.isConnected) return;
    connection.isConnected = true;
    for (const [ice, state] of [
      ['checking', 'connecting'],
      ['connected', 'connected'],
    ]) {
      tell(pcId, 'IceConnectionChanged', { iceConnectionState: ice });
      tell(pcId, 'StateChanged', { connectionState: state });
    }
  };
  // Only describes: nothing becomes local until peerConnectionSetLocalDescription is called.
  const describe = (type: string) => (pcId: number) => {
    const connection = connections.get(pcId)!;
    const sdpInfo = descriptionOf(connection, type);
    return answer({ sdpInfo, newTransceivers: [], transceiversInfo: stateOf(connection) });
  };

  const WebRTCModule: Props = {
    peerConnectionInit: (_config: Any, pcId: number) => {
      connections.set(pcId, { transceivers: [], isConnected: false });
      return true;
    },
    peerConnectionAddTrack: (pcId: number, id: string) => {
      const track = tracks.get(id);
      // An unknown id still gives a transceiver, of kind audio and without a sender track.
      return own(add(pcId, track?.kind ?? 'audio', track));
    },
    peerConnectionAddTransceiver: (pcId: number, { type, trackId, init }: Props) => {
      const track = tracks.get(trackId);
      // The asked type wins over the track's own kind. A missing direction arrives as undefined
      // and so falls back to sendrecv.
      return own(add(pcId, type ?? track?.kind ?? 'audio', track, init?.direction));
    },
    peerConnectionRemoveTrack: () => true,
    peerConnectionCreateOffer: describe('offer'),
    peerConnectionCreateAnswer: describe('answer'),
    peerConnectionSetLocalDescription: (pcId: number, given?: Props) => {
      const connection = connections.get(pcId)!;
      // Used when no description is given: a phone that holds a remote offer answers and becomes
      // stable, while one that has heard nothing offers and gets have-local-offer.
      const reply = connection.remote?.type === 'offer' ? 'answer' : 'offer';
      const local = given ? { ...given } : descriptionOf(connection, reply);
      connection.local = local;
      tell(pcId, 'SignalingStateChanged', { signalingState: local.type === 'offer' ? 'have-local-offer' : 'stable' });
      tell(pcId, 'IceGatheringChanged', { iceGatheringState: 'gathering' });
      tell(pcId, 'GotICECandidate', { sdp: local, candidate: CANDIDATE });
      tell(pcId, 'IceGatheringChanged', { iceGatheringState: 'complete', sdp: local });
      // Must come before stateOf, so that the reply of the call that completes the connection
      // already shows its current direction.
      connect(pcId);
      return answer({ sdpInfo: local, transceiversInfo: stateOf(connection) });
    },
    peerConnectionSetRemoteDescription: (pcId: number, given: Props) => {
      const connection = connections.get(pcId)!;
      const remote = { ...given } as { type: string; sdp: string };
      connection.remote = remote;
      const kinds = [...remote.sdp.matchAll(/^m=(\w+)/gm)].map(([, kind]) => kind!);
      // Read before add makes the list longer. With one transceiver known and the kinds audio and
      // video described, slice(1) leaves video, so one is added; an answer with as many lines as
      // the offer adds none.
      const known = connection.transceivers.length;
      const newTransceivers = kinds.slice(known).map((kind) => add(pcId, kind, undefined, 'recvonly'));
      // Queued, so the app hears of this after the tracks below, which are told at once.
      tell(pcId, 'SignalingStateChanged', { signalingState: remote.type === 'offer' ? 'have-remote-offer' : 'stable' });
      const id = newId('stream');
      for (const transceiver of connection.transceivers) {
        // A later description announces only the transceivers that are new since the last one,
        // together under one new stream id.
        if (transceiver.isHeard) continue;
        transceiver.isHeard = true;
        const streams = [{ streamId: id, streamReactTag: id }];
        // The package wants to know of the tracks before its promise is kept.
        device.emitNow('peerConnectionOnTrack', {
          ...{ pcId, streams, receiver: transceiver.receiver },
          transceiver: { ...transceiver, mid: '0' },
        });
      }
      connect(pcId);
      return answer({ sdpInfo: remote, newTransceivers, transceiversInfo: stateOf(connection) });
    },
    // Ignores the candidate and answers with the remote description, or undefined if there is none
    // yet.
    peerConnectionAddICECandidate: (pcId: number) => answer(connections.get(pcId)?.remote),
    peerConnectionClose: (pcId: number) => {
      tell(pcId, 'SignalingStateChanged', { signalingState: 'closed' });
      tell(pcId, 'StateChanged', { connectionState: 'closed' });
    },
    peerConnectionGetStats: () => answer('[]'),
    senderGetStats: () => answer('[]'),
    receiverGetStats: () => answer('[]'),
    senderReplaceTrack: () => answer(),
    // The given parameters are laid over the usual ones for the answer alone and are not kept.
    senderSetParameters: (_pcId: number, _id: string, parameters: Props) => answer({ ...SENT, ...parameters }),
    senderGetCapabilities: () => own(CODECS),
    receiverGetCapabilities: () => own(CODECS),
    transceiverSetDirection: () => answer(),
    transceiverStop: () => answer(),
    transceiverSetCodecPreferences: () => true,
    getUserMedia: (wanted: Props, done: (stream: string, tracks: Any) => void) => {
      // Sound comes first, whatever the order of the request. For audio true and video false the
      // list holds one track.
      const list = ['audio', 'video']
        .filter((kind) => wanted[kind])
        .map((kind) => {
          const settings = kind === 'video' ? { ...wanted.video } : {};
          const about = { enabled: true, readyState: 'live', remote: false, peerConnectionId: -1 };
          return { id: newId(kind), kind, ...about, settings, constraints: {} };
        });
      // Stored before the callback runs, so that the app can add a track by its id straight away.
      for (const track of list) tracks.set(track.id, track);
      device.later(() => done(newId('stream'), own(list)));
    },
    mediaStreamTrackApplyConstraints: (_id: string, constraints: Props) => answer({ ...constraints }),
    enumerateDevices: (done: (devices: Any) => void) => device.later(() => done(own([]))),
  };
  // Gives the same answer whichever route is chosen; its device list is JSON text, not an array.
  return { WebRTCModule, InCallManager: { chooseAudioRoute: () => answer(SOUND) } };
}
