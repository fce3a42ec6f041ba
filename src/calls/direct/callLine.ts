import type { CallSignal, IceServer, OutgoingCallSignal } from '@/api/records/calls';
import type { MediaStream, MediaStreamTrack, RTCPeerConnection } from '@/platform/webrtc';
import { Connection, type PathState } from '../shared/connection';
import type { Lifetime } from '../shared/lifetime';
import { sdpOf } from '../shared/media';
import { StepQueue } from '../shared/stepQueue';
import { candidatesOf } from './callRules';

interface LineOptions {
  isCaller: boolean;
  iceServers: readonly IceServer[];
  /** Signals arrive in the order in which they are sent. */
  send(signal: OutgoingCallSignal): void;
  /** May change a received description before it is used. */
  tune(sdp: string): string;
  onTrack(track: MediaStreamTrack, stream: MediaStream | undefined): void;
  onPath(state: PathState): void;
  /** Called after each exchange of offer and answer. */
  onAgreed(): void;
  /** A signal that is not about the connection. */
  onOther(signal: CallSignal): void;
}

/**
 * The connection that carries a call's sound and pictures. Its steps run one after another, so offers of both sides can
 * cross in one place only: `takeOffer`.
 */
export class CallLine {
  private readonly path: Connection;
  private readonly steps: StepQueue;
  /** An own offer has no answer yet. Noted here, since a phone's `signalingState` changes late. */
  private awaitsAnswer = false;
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

  /** Tells the other side what the connection carries now, if need be after the answer to an earlier offer. */
  offer(iceRestart = false): Promise<void> {
    return this.steps.add(async () => {
      this.isOfferDue = this.awaitsAnswer;
      if (this.awaitsAnswer) return;
      const sdp = await this.path.offer(iceRestart);
      this.awaitsAnswer = true;
      this.options.send({ type: 'offer', payload: { type: 'offer', sdp } });
    });
  }

  /** Signals take effect one after another: when the other side says "my camera is on", its picture is there already. */
  receive(signal: CallSignal): void {
    void this.steps.add(() => this.take(signal));
  }

  private async take(signal: CallSignal): Promise<void> {
    const { type, payload } = signal;
    if (type === 'offer') await this.takeOffer(sdpOf(payload));
    else if (type === 'answer') await this.takeAnswer(sdpOf(payload));
    else if (type === 'ice') await this.path.takeCandidates(candidatesOf(payload));
    else this.options.onOther(signal);
  }

  private async takeOffer(sdp: string): Promise<void> {
    const { connection, options } = this;
    if (this.awaitsAnswer) {
      // Both have offered at once: the caller's offer holds, and the callee repeats its own afterwards.
      if (options.isCaller) return;
      await connection.setLocalDescription({ type: 'rollback', sdp: '' }).catch(() => {});
      this.awaitsAnswer = false;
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
    if (!this.awaitsAnswer) return;
    await this.path.takeDescription('answer', this.options.tune(sdp));
    this.awaitsAnswer = false;
    this.agreed();
  }

  private agreed(): void {
    this.options.onAgreed();
    if (this.isOfferDue) void this.offer();
  }
}
