import type { CallSignal, IceCandidateRecord, IceServer, OutgoingCallSignal } from '@/api/records/calls';
import { type MediaStream, type MediaStreamTrack, newConnection, type RTCPeerConnection } from '@/platform/webrtc';
import { candidatesOf } from './callRules';
import { CandidateBatch } from './shared/ice';
import type { Lifetime } from './shared/lifetime';
import { sdpOf } from './shared/media';
import { StepQueue } from './shared/stepQueue';

/** "weak": nothing arrives, but it may come back by itself. */
export type PathState = 'up' | 'weak' | 'lost';

const PATH_STATES: Partial<Record<string, PathState>> = {
  connected: 'up',
  completed: 'up',
  disconnected: 'weak',
  failed: 'lost',
};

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
  readonly connection: RTCPeerConnection;
  private readonly steps: StepQueue;
  /** Received before the description that they belong to. */
  private earlyCandidates: IceCandidateRecord[] = [];
  /** An own offer has no answer yet. The phone tells of its state too late to be asked. */
  private hasOffered = false;
  /** Something changed while another offer was under way. */
  private isOfferDue = false;

  constructor(
    life: Lifetime,
    private readonly options: LineOptions,
  ) {
    this.steps = new StepQueue(life);
    const connection = newConnection(options.iceServers);
    this.connection = connection;
    life.own(() => connection.close());

    const candidates = new CandidateBatch(life, (c) => options.send({ type: 'ice', payload: { c } }));
    connection.addEventListener('icecandidate', ({ candidate }) => {
      if (candidate?.candidate && !life.isOver) candidates.add(candidate);
    });
    connection.addEventListener('track', ({ track, streams }) => {
      if (track && !life.isOver) options.onTrack(track, streams[0]);
    });
    connection.addEventListener('iceconnectionstatechange', () => {
      const state = PATH_STATES[connection.iceConnectionState];
      if (state && !life.isOver) options.onPath(state);
    });
  }

  get isUp(): boolean {
    return PATH_STATES[this.connection.iceConnectionState] === 'up';
  }

  /** Tells the other side what the connection carries now. Waits its turn while another offer has no answer yet. */
  offer(iceRestart = false): Promise<void> {
    return this.steps.add(async () => {
      this.isOfferDue = this.hasOffered;
      if (this.hasOffered) return;
      await this.connection.setLocalDescription(await this.connection.createOffer({ iceRestart }));
      this.hasOffered = true;
      this.options.send({ type: 'offer', payload: { type: 'offer', sdp: this.localSdp } });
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
    else if (type === 'ice') await this.takeCandidates(candidatesOf(payload));
    else this.options.onWord(signal);
  }

  private get localSdp(): string {
    return this.connection.localDescription?.sdp ?? '';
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
    const isFirst = !connection.remoteDescription;
    await this.setRemote('offer', sdp);
    await connection.setLocalDescription(await connection.createAnswer());
    options.send({ type: 'answer', payload: { type: 'answer', sdp: this.localSdp } });
    // An answer has room only for what was offered: a camera that the caller lacks needs an offer of its own.
    if (isFirst && connection.getTransceivers().some(({ mid, sender }) => mid === null && sender.track))
      this.isOfferDue = true;
    this.agreed();
  }

  private async takeAnswer(sdp: string): Promise<void> {
    if (!this.hasOffered) return;
    await this.setRemote('answer', sdp);
    this.hasOffered = false;
    this.agreed();
  }

  private async setRemote(type: 'offer' | 'answer', sdp: string): Promise<void> {
    await this.connection.setRemoteDescription({ type, sdp: this.options.tune(sdp) });
    await this.takeCandidates(this.earlyCandidates.splice(0));
  }

  private async takeCandidates(candidates: IceCandidateRecord[]): Promise<void> {
    if (!this.connection.remoteDescription) {
      this.earlyCandidates.push(...candidates);
      return;
    }
    await Promise.allSettled(candidates.map((candidate) => this.connection.addIceCandidate(candidate)));
  }

  private agreed(): void {
    this.options.onAgreed();
    if (this.isOfferDue) this.offer().catch(ignore);
  }
}
