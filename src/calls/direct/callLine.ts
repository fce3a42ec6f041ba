import type { CallSignal, IceServer, OutgoingCallSignal } from '@/api/records/calls';
import type { MediaStream, MediaStreamTrack, RTCPeerConnection } from '@/platform/webrtc';
import { Connection, type PathState } from '../shared/connection';
import type { Lifetime } from '../shared/lifetime';
import { sdpOf } from '../shared/media';
import { StepQueue } from '../shared/stepQueue';
import { candidatesOf } from './callRules';

/** The path's own state decides about the call, not a step that failed. */
const ignore = () => {};

interface LineOptions {
  isCaller: boolean;
  iceServers: readonly IceServer[];
  /** Signals arrive in the order in which they are sent. */
  send(signal: OutgoingCallSignal): void;
  /** May change a received description before it is used. */
  tune(sdp: string): string;
  onTrack(track: MediaStreamTrack, stream: MediaStream | undefined): void;
  onPath(state: PathState): void;
  /** Both sides have the same description. */
  onAgreed(): void;
  /** A signal that concerns no description. */
  onWord(signal: CallSignal): void;
}

/**
 * The connection that carries a call's sound and pictures. Everything that changes its description runs one after
 * another, so an own offer and a received one meet in one place only: where an offer is received.
 */
export class CallLine {
  private readonly path: Connection;
  private readonly steps: StepQueue;
  /** An own offer has no answer yet. The phone tells of its state too late to be asked. */
  private hasOffered = false;
  /** Something changed while another offer was under way. */
  private isOfferDue = false;

  constructor(
    life: Lifetime,
    private readonly options: LineOptions,
  ) {
    this.steps = new StepQueue(life);
    this.path = new Connection(life, {
      ...options,
      onCandidates: (c) => options.send({ type: 'ice', payload: { c } }),
    });
  }

  get connection(): RTCPeerConnection {
    return this.path.rtc;
  }

  get isUp(): boolean {
    return this.path.isUp;
  }

  /** Tells the other side what the connection carries now. Waits its turn while another offer has no answer yet. */
  offer(iceRestart = false): Promise<void> {
    return this.steps.add(async () => {
      this.isOfferDue = this.hasOffered;
      if (this.hasOffered) return;
      const sdp = await this.path.offer(iceRestart);
      this.hasOffered = true;
      this.options.send({ type: 'offer', payload: { type: 'offer', sdp } });
    });
  }

  /** Takes signals in one after another: whoever hears "my camera is on" has its picture already. */
  receive(signal: CallSignal): void {
    this.steps.add(() => this.take(signal)).catch(ignore);
  }

  private async take(signal: CallSignal): Promise<void> {
    const { type, payload } = signal;
    if (type === 'offer') await this.takeOffer(sdpOf(payload));
    else if (type === 'answer') await this.takeAnswer(sdpOf(payload));
    else if (type === 'ice') await this.path.takeCandidates(candidatesOf(payload));
    else this.options.onWord(signal);
  }

  private async takeOffer(sdp: string): Promise<void> {
    const { connection, options } = this;
    if (this.hasOffered) {
      // Both have offered at once: the caller's offer holds, and the other side comes with its own again.
      if (options.isCaller) return;
      await connection.setLocalDescription({ type: 'rollback', sdp: '' }).catch(ignore);
      this.hasOffered = false;
      this.isOfferDue = true;
    }
    const isFirst = !this.path.isAnswered;
    await this.path.takeDescription('offer', options.tune(sdp));
    options.send({ type: 'answer', payload: { type: 'answer', sdp: await this.path.answer() } });
    // An answer has room only for what was offered: a camera that the caller lacks needs an offer of its own.
    if (isFirst && connection.getTransceivers().some(({ mid, sender }) => mid === null && sender.track))
      this.isOfferDue = true;
    this.agreed();
  }

  private async takeAnswer(sdp: string): Promise<void> {
    if (!this.hasOffered) return;
    await this.path.takeDescription('answer', this.options.tune(sdp));
    this.hasOffered = false;
    this.agreed();
  }

  private agreed(): void {
    this.options.onAgreed();
    if (this.isOfferDue) this.offer().catch(ignore);
  }
}
