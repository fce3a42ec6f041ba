import {
  closeStream,
  type MediaStream,
  type MediaStreamTrack,
  newStream,
  type PlayedStream,
  playStream,
  streamUrl,
} from '@/platform/webrtc';
import { isSharing, type ShareInfo } from '../core/screenShareModel';
import type { MeasuredShare, ShareMeter } from '../share/shareMeter';
import type { StatsReport } from '../share/shareStats';
import type { CallContext } from './callContext';

const FIRST_MEASURE_MS = 1500;

/** Sound and picture of the other side, and the screen that it shares. */
export class PeerMedia {
  private readonly streams = new Map<string, MediaStream>();
  private readonly person = newStream();
  private screen: { stream: MediaStream; sound: PlayedStream; since: number } | null = null;

  constructor(
    private readonly call: CallContext,
    private readonly meter: ShareMeter,
  ) {
    const sound = playStream(this.person);
    call.life.own(() => {
      this.forgetScreen();
      sound.stop();
      closeStream(this.person);
    });
  }

  measured(): MeasuredShare | null {
    const { screen, call } = this;
    const { peerShare } = call.view();
    if (!peerShare || !screen) return null;
    const { stream, mode } = peerShare;
    const trackId = screen.stream.getVideoTracks()[0]?.id;
    const read = () => call.line!.connection.getStats() as Promise<StatsReport>;
    return { stream, mode, trackId, profile: null, since: screen.since, read };
  }

  receive(track: MediaStreamTrack, stream: MediaStream | undefined): void {
    if (stream) this.streams.set(stream.id, stream);
    const { peerShare } = this.call.view();
    if (stream && stream.id === peerShare?.stream) {
      this.showScreen(stream);
      return;
    }
    const known = this.person.getTracks();
    for (const one of stream?.getTracks() ?? [track]) if (!known.includes(one)) this.person.addTrack(one);
    this.call.show({ remoteUrl: streamUrl(this.person) });
  }

  /** Also called when nothing has changed: the server repeats the share with every poll. */
  setShare(info: ShareInfo): void {
    const { peerShare } = this.call.view();
    if (!info.on) {
      if (peerShare) this.endShare();
      return;
    }
    const { stream, mode, width } = info;
    if (peerShare?.stream === stream && peerShare.mode === mode && peerShare.width === width) return;
    this.call.show({ peerShare: info });
    const arrived = stream === null ? undefined : this.streams.get(stream);
    if (arrived) this.showScreen(arrived);
  }

  private endShare(): void {
    this.forgetScreen();
    this.call.show({ peerShare: null, screenUrl: null });
    if (!isSharing(this.call.view().share)) this.call.show({ quality: null, qualityText: null });
    this.meter.upload();
  }

  followVolume(): void {
    this.screen?.sound.setVolume(this.call.view().shareVolume / 100);
  }

  private showScreen(stream: MediaStream): void {
    if (this.screen?.stream === stream) return;
    this.forgetScreen();
    // The stream may have arrived before the signal that says it is a screen, and counted as the camera's.
    for (const track of stream.getTracks()) this.person.removeTrack(track);
    this.screen = { stream, sound: playStream(stream), since: Date.now() };
    this.call.show({ screenUrl: streamUrl(stream) });
    this.followVolume();
    this.meter.startAfter(FIRST_MEASURE_MS);
  }

  private forgetScreen(): void {
    if (!this.screen) return;
    this.screen.sound.stop();
    closeStream(this.screen.stream);
    this.screen = null;
  }
}
