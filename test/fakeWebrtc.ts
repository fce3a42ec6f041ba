// Stands in for `platform/webrtc`: connections agree at once, and what is open is counted.
// Use it with `jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'))`.

type Kind = 'audio' | 'video';
type Listener = (event: never) => void;

class Emitter {
  private readonly listeners: [string, Listener][] = [];

  addEventListener(type: string, listener: Listener): void {
    this.listeners.push([type, listener]);
  }

  emit(type: string, event: object = {}): void {
    for (const [name, listener] of this.listeners) if (name === type) listener(event as never);
  }
}

let ids = 0;

export class FakeTrack extends Emitter {
  readonly id = `track${++ids}`;
  enabled = true;
  readyState: 'live' | 'ended' = 'live';

  constructor(readonly kind: Kind) {
    super();
    opened.tracks.push(this);
  }

  stop(): void {
    this.readyState = 'ended';
  }

  getSettings = () => ({ width: 864, height: 1920 });
}

export class FakeStream {
  readonly id = `stream${++ids}`;

  constructor(private tracks: FakeTrack[] = []) {}

  getTracks = () => [...this.tracks];
  getAudioTracks = () => this.tracks.filter(({ kind }) => kind === 'audio');
  getVideoTracks = () => this.tracks.filter(({ kind }) => kind === 'video');
  addTrack = (track: FakeTrack) => void this.tracks.push(track);
  removeTrack = (track: FakeTrack) => {
    this.tracks = this.tracks.filter((one) => one !== track);
  };
}

interface FakeSender {
  track: FakeTrack | null;
  replaceTrack(track: FakeTrack | null): Promise<void>;
  parameters: { encodings: object[]; degradationPreference?: string };
  getParameters(): FakeSender['parameters'];
  setParameters(parameters: FakeSender['parameters']): Promise<void>;
  getStats(): Promise<Map<string, object>>;
}

function newSender(track: FakeTrack | null, encodings: object[] = []): FakeSender {
  const sender: FakeSender = {
    track,
    parameters: { encodings },
    replaceTrack: async (next) => {
      sender.track = next;
    },
    getParameters: () => sender.parameters,
    setParameters: async (parameters) => {
      sender.parameters = parameters;
    },
    getStats: async () => new Map(),
  };
  return sender;
}

/** What one line of a description carries, in either direction. */
const newPlace = (kind: Kind, direction: string) => ({
  sender: newSender(null, [{}]),
  receiver: { track: { kind } },
  mid: '0',
  direction,
  setCodecPreferences() {},
});
type FakePlace = ReturnType<typeof newPlace>;

export class FakeConnection extends Emitter {
  signalingState = 'stable';
  iceConnectionState = 'new';
  localDescription: { type: string; sdp: string } | null = null;
  remoteDescription: { type: string; sdp: string } | null = null;
  readonly senders: FakeSender[] = [];
  readonly candidates: object[] = [];
  /** Made without a track, or by the other side's offer when that lists them: "places audio video". */
  readonly places: FakePlace[] = [];
  report = new Map<string, object>();

  constructor() {
    super();
    opened.connections.push(this);
  }

  addTrack(track: FakeTrack): FakeSender {
    const sender = newSender(track);
    sender.getStats = async () => this.report;
    this.senders.push(sender);
    return sender;
  }

  removeTrack(sender: FakeSender): void {
    sender.track = null;
  }

  getTransceivers = () => [
    ...this.senders.map((sender) => ({ sender, mid: '0', receiver: { track: null }, setCodecPreferences() {} })),
    ...this.places,
  ];

  addTransceiver(kind: Kind, { direction }: { direction: string }): FakePlace {
    const place = newPlace(kind, direction);
    this.places.push(place);
    return place;
  }

  createOffer = async (options?: { iceRestart?: boolean }) => ({
    type: 'offer',
    sdp: options?.iceRestart ? 'restart' : `offer ${this.sent}`,
  });
  createAnswer = async () => ({ type: 'answer', sdp: `answer to ${this.remoteDescription?.sdp.trim()}` });
  getStats = async () => this.report;
  setConfiguration() {}

  /** The kinds of tracks that the other side gets. */
  get sent(): string {
    return this.senders.flatMap(({ track }) => track?.kind ?? []).join('+');
  }

  async setLocalDescription(description: { type: string; sdp: string }): Promise<void> {
    if (description.type === 'rollback') {
      this.signalingState = 'stable';
      return;
    }
    this.localDescription = description;
    this.signalingState = description.type === 'offer' ? 'have-local-offer' : 'stable';
  }

  async setRemoteDescription(description: { type: string; sdp: string }): Promise<void> {
    if ((description.type === 'offer') !== (this.signalingState === 'stable')) throw new Error('wrong state');
    const [, kinds = ''] = /places (.*)/.exec(description.sdp) ?? [];
    if (!this.remoteDescription)
      for (const kind of kinds.match(/audio|video/g) ?? [])
        this.addTransceiver(kind as Kind, { direction: 'recvonly' });
    this.remoteDescription = description;
    this.signalingState = description.type === 'offer' ? 'have-remote-offer' : 'stable';
  }

  async addIceCandidate(candidate: object): Promise<void> {
    this.candidates.push(candidate);
  }

  changePath(state: string): void {
    this.iceConnectionState = state;
    this.emit('iceconnectionstatechange');
  }

  receive(stream: FakeStream): void {
    for (const track of stream.getTracks()) this.emit('track', { track, streams: [stream] });
  }

  close(): void {
    this.signalingState = 'closed';
  }
}

const opened = { connections: [] as FakeConnection[], tracks: [] as FakeTrack[] };

export const stillOpen = () => ({
  connections: opened.connections.filter(({ signalingState }) => signalingState !== 'closed').length,
  tracks: opened.tracks.filter(({ readyState }) => readyState === 'live').length,
});

export const lastConnection = (): FakeConnection => opened.connections.at(-1)!;

/** What the user and the phone do when something is to be captured. A test may put its own in. */
export const capture = {
  media: async (withCamera: boolean) =>
    new FakeStream(withCamera ? [new FakeTrack('audio'), new FakeTrack('video')] : [new FakeTrack('audio')]),
  camera: async () => new FakeStream([new FakeTrack('video')]),
  screen: async () => new FakeStream([new FakeTrack('video')]),
};

export const hasRTC = true;
export const newConnection = () => new FakeConnection();
export const newStream = () => new FakeStream();
export const captureMedia = (camera: object | null) => capture.media(camera !== null);
export const captureCamera = () => capture.camera();
export const captureScreen = () => capture.screen();
export const turnCamera = async () => {};
export const renewCamera = jest.fn();
export const streamUrl = ({ id }: FakeStream) => id;
export const videoCodecs = () => [];
export const RTCView = () => null;

export const closeStream = (stream: FakeStream): void => {
  for (const track of stream.getTracks()) track.stop();
};

export const closeTrack = (stream: FakeStream, track: FakeTrack): void => {
  track.stop();
  stream.removeTrack(track);
};

/** The loudness that each stream has been given. */
export const volumes = new Map<string, number>();

export const playStream = ({ id }: FakeStream) => ({
  setVolume: (volume: number) => void volumes.set(id, volume),
  stop() {},
});
