import type { IceCandidateRecord, IceServer } from '@/api/records/calls';
import { type MediaStream, type MediaStreamTrack, newConnection, type RTCPeerConnection } from '@/platform/webrtc';
import { CandidateBatch } from './ice';
import type { Lifetime } from './lifetime';

/** "weak": nothing arrives, but it may come back by itself. */
export type PathState = 'up' | 'weak' | 'lost';

const PATH_STATES: Partial<Record<string, PathState>> = {
  connected: 'up',
  completed: 'up',
  disconnected: 'weak',
  failed: 'lost',
};

interface ConnectionOptions {
  iceServers: readonly IceServer[];
  /** Addresses at which this phone can be reached. */
  onCandidates(candidates: IceCandidateRecord[]): void;
  onTrack(track: MediaStreamTrack, stream: MediaStream | undefined): void;
  onPath(state: PathState): void;
}

/** Carries sound and pictures between two phones. The kind of call decides who offers, and when. */
export class Connection {
  readonly rtc: RTCPeerConnection;
  /** Received before the description that they belong to. */
  private earlyCandidates: IceCandidateRecord[] = [];

  constructor(life: Lifetime, options: ConnectionOptions) {
    const rtc = newConnection(options.iceServers);
    this.rtc = rtc;
    life.own(() => rtc.close());

    const candidates = new CandidateBatch(life, options.onCandidates);
    rtc.addEventListener('icecandidate', ({ candidate }) => {
      if (candidate?.candidate && !life.isOver) candidates.add(candidate);
    });
    rtc.addEventListener('track', ({ track, streams }) => {
      if (track && !life.isOver) options.onTrack(track, streams[0]);
    });
    rtc.addEventListener('iceconnectionstatechange', () => {
      const state = PATH_STATES[rtc.iceConnectionState];
      if (state && !life.isOver) options.onPath(state);
    });
  }

  get isUp(): boolean {
    return PATH_STATES[this.rtc.iceConnectionState] === 'up';
  }

  /** The other side's description has arrived. */
  get isAnswered(): boolean {
    return this.rtc.remoteDescription !== null;
  }

  /** Gives back the description for the other side. */
  async offer(iceRestart: boolean): Promise<string> {
    await this.rtc.setLocalDescription(await this.rtc.createOffer({ iceRestart }));
    return this.localSdp;
  }

  async answer(): Promise<string> {
    await this.rtc.setLocalDescription(await this.rtc.createAnswer());
    return this.localSdp;
  }

  private get localSdp(): string {
    return this.rtc.localDescription?.sdp ?? '';
  }

  async takeDescription(type: 'offer' | 'answer', sdp: string): Promise<void> {
    await this.rtc.setRemoteDescription({ type, sdp });
    await this.takeCandidates(this.earlyCandidates.splice(0));
  }

  async takeCandidates(candidates: IceCandidateRecord[]): Promise<void> {
    if (!this.isAnswered) {
      this.earlyCandidates.push(...candidates);
      return;
    }
    await Promise.allSettled(candidates.map((candidate) => this.rtc.addIceCandidate(candidate)));
  }
}
