import type { GroupCallSignal, IceServer, OutgoingGroupSignal } from '@/api/records/calls';
import {
  closeStream,
  type MediaStreamTrack,
  newStream,
  playStream,
  type RTCRtpTransceiver,
  streamUrl,
} from '@/platform/webrtc';
import { Connection, type PathState } from '../shared/connection';
import type { Lifetime } from '../shared/lifetime';
import { sdpOf } from '../shared/media';
import { StepQueue } from '../shared/stepQueue';
import type { GroupContext } from './groupContext';
import { allowSending, type GroupMedia } from './groupMedia';

/** How long a new path may take, and how long a lost one may stay away before a new connection is made. */
const CONNECT_MS = 25_000;
const LOST_MS = 15_000;
const WEAK_MS = 2500;

/** A screen goes out once for each participant. */
const SCREEN_LIMITS = { maxBitrate: 900_000, maxFramerate: 15 };

type Payloads = { [Type in OutgoingGroupSignal['type']]: Extract<OutgoingGroupSignal, { type: Type }>['payload'] };
/** A signal without the numbers of sender and receiver, which `Mesh` adds. */
export type PeerSignal = {
  [Type in keyof Payloads]: { type: Type; payload: Omit<Payloads[Type], 'fs' | 'ts'> };
}[keyof Payloads];

interface LinkOptions {
  /** Only one of the two offers and repairs, so offers never cross. */
  isOfferer: boolean;
  iceServers: readonly IceServer[];
  own: GroupMedia;
  /** The own screen, while it is shared. */
  screen(): MediaStreamTrack | null;
  /** Nobody needs the signal when `until` is over before it has left. */
  send(signal: PeerSignal, until: Lifetime): void;
  /** Sound, picture or the path itself has come or gone. */
  onChange(): void;
  /** Only another connection can help. */
  onBroken(): void;
}

/** One connection to one participant. */
export class PeerLink {
  readonly life: Lifetime;
  isUp = false;
  /** The description in the last offer received. */
  lastOffer: string | undefined;
  private readonly stream = newStream();
  private readonly connection: Connection;
  private readonly steps: StepQueue;
  /** An own offer has no answer yet. Noted here, since a phone's `signalingState` changes late. */
  private awaitsAnswer = false;
  /** Carries a shared screen, in either direction. */
  private screenTransceiver: RTCRtpTransceiver | undefined;
  /** Lasts while the path is being built or repaired, and holds the timers of that. */
  private repair: Lifetime;
  private cancelConnect = () => {};
  private cancelRestart = () => {};
  private isLost = false;

  constructor(
    private readonly call: GroupContext,
    private readonly options: LinkOptions,
  ) {
    const life = call.life.part();
    this.life = life;
    this.steps = new StepQueue(life);
    this.repair = life.part();
    const sound = playStream(this.stream);
    life.own(() => {
      sound.stop();
      closeStream(this.stream);
    });
    this.connection = new Connection(life, {
      iceServers: options.iceServers,
      onCandidates: (c) => options.send({ type: 'ice', payload: { c } }, life),
      onTrack: (track, stream) => this.takeTracks(stream?.getTracks() ?? [track]),
      onPath: (state) => this.followPath(state),
    });
  }

  // What is seen and heard -------------------------------------------------------

  get videoUrl(): string | null {
    const [picture] = this.stream.getVideoTracks();
    return picture && picture.readyState !== 'ended' ? streamUrl(this.stream) : null;
  }

  private takeTracks(tracks: MediaStreamTrack[]): void {
    const known = this.stream.getTracks();
    for (const track of tracks) if (!known.includes(track)) this.stream.addTrack(track);
    this.followDeaf();
    this.options.onChange();
  }

  followDeaf(): void {
    for (const track of this.stream.getAudioTracks()) track.enabled = !this.call.view().deaf;
  }

  /** Sends the own screen, or ends that with null. Neither needs a new offer. */
  async showScreen(track: MediaStreamTrack | null): Promise<void> {
    const sender = this.screenTransceiver?.sender;
    if (!sender) return;
    try {
      await sender.replaceTrack(track);
      if (!track) return;
      const parameters = sender.getParameters();
      const [encoding] = parameters.encodings;
      if (!encoding) return;
      Object.assign(encoding, SCREEN_LIMITS);
      await sender.setParameters(parameters);
    } catch {
      // The stack then chooses the limits by itself.
    }
  }

  private async setScreenTransceiver(transceiver: RTCRtpTransceiver | undefined): Promise<void> {
    this.screenTransceiver = transceiver;
    const screen = this.options.screen();
    if (screen) await this.showScreen(screen);
  }

  // Offer and answer -------------------------------------------------------------

  /** The first offer has room for everything, so that a camera or a screen that is switched on needs no other. */
  begin(): void {
    const { rtc } = this.connection;
    this.options.own.offerTo(rtc);
    if (this.call.view().space) void this.setScreenTransceiver(rtc.addTransceiver('video', { direction: 'sendrecv' }));
    this.offer(false);
  }

  private offer(iceRestart: boolean): void {
    const offer = async () => {
      const sdp = await this.connection.offer(iceRestart);
      this.awaitsAnswer = true;
      this.options.send({ type: 'offer', payload: { type: 'offer', sdp, fresh: !iceRestart } }, this.life);
    };
    void this.steps.add(offer);
    this.cancelConnect();
    this.cancelConnect = this.repair.after(CONNECT_MS, this.options.onBroken);
  }

  receive({ type, payload }: GroupCallSignal): void {
    if (type === 'offer') this.lastOffer = payload?.sdp;
    const take = async () => {
      if (type === 'offer') await this.takeOffer(sdpOf(payload));
      else if (type === 'answer') await this.takeAnswer(sdpOf(payload));
      else if (type === 'ice') await this.connection.takeCandidates(payload?.c ?? []);
    };
    void this.steps.add(take);
  }

  private async takeOffer(sdp: string): Promise<void> {
    const { connection, options } = this;
    if (options.isOfferer) return;
    const isFirst = !connection.isAnswered;
    await connection.takeDescription('offer', sdp);
    if (isFirst) await this.fillOfferedTransceivers();
    options.send({ type: 'answer', payload: { type: 'answer', sdp: await connection.answer() } }, this.life);
  }

  private async fillOfferedTransceivers(): Promise<void> {
    const { rtc } = this.connection;
    await this.options.own.answerTo(rtc);
    if (!this.call.view().space) return;
    const transceiver = rtc.getTransceivers().find(({ receiver }) => receiver.track?.kind === 'video');
    if (transceiver) allowSending(transceiver);
    await this.setScreenTransceiver(transceiver);
  }

  private async takeAnswer(sdp: string): Promise<void> {
    if (!this.awaitsAnswer) return;
    await this.connection.takeDescription('answer', sdp);
    this.awaitsAnswer = false;
  }

  // The path ---------------------------------------------------------------------

  private followPath(state: PathState): void {
    this.isUp = state === 'up';
    if (this.isUp) {
      this.repair.end();
      this.repair = this.life.part();
      this.isLost = false;
    } else if (this.options.isOfferer) {
      this.repairPath(state === 'lost' ? 0 : WEAK_MS);
    }
    this.options.onChange();
  }

  /** Looks for another path between the two phones, and makes a new connection when that does not help. */
  private repairPath(afterMs: number): void {
    this.cancelRestart();
    this.cancelRestart = this.repair.after(afterMs, () => this.awaitsAnswer || this.offer(true));
    if (!this.isLost) this.repair.after(LOST_MS, this.options.onBroken);
    this.isLost = true;
  }
}
