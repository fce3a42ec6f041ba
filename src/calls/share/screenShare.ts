import { Dimensions, PixelRatio } from 'react-native';
import { ApiError } from '@/api/errors';
import type { SharePayload } from '@/api/records/calls';
import { MireloNative } from '@/platform/mireloNative';
import { captureScreen, closeStream, type MediaStream, type RTCRtpSender, videoCodecs } from '@/platform/webrtc';
import {
  canRequestShare,
  isSharing,
  type ShareEvent,
  type ShareMode,
  type ShareState,
  shareReducer,
} from '../core/screenShareModel';
import type { CallContext } from '../direct/callContext';
import type { Lifetime } from '../shared/lifetime';
import { isRefusal } from '../shared/media';
import { sdpWithBitrate } from './sdpBitrate';
import type { MeasuredShare, ShareMeter } from './shareMeter';
import {
  captureScale,
  isRelayProfile,
  profileEncoding,
  type ShareLimits,
  type ShareProfile,
  shareProfileFor,
  wireMode,
} from './shareProfiles';
import { type StatsReport, statsPath } from './shareStats';

const PEER_SHARES = 'Karşı taraf şu anda ekran paylaşıyor.';
const NOT_STARTED = 'Ekran paylaşımı başlatılamadı.';
const FIRST_MEASURE_MS = 2000;

/** The screen in the pixels that it has. */
function screenScale(): number {
  const { width, height } = Dimensions.get('screen');
  const pixels = (side: number) => Math.round(side * PixelRatio.get());
  return captureScale(pixels(width), pixels(height));
}

/** The picture of the own screen, from the phone's consent on. */
interface Shown {
  stream: MediaStream;
  sender: RTCRtpSender | null;
  /** When it was first sent, in milliseconds since 1970. */
  since: number;
  profile: ShareProfile;
}

/** Shows this phone's screen to the other side. */
export class ScreenShare {
  limits: ShareLimits = {};
  private shown: Shown | null = null;
  /** The share that is wanted now, from the request on. To stop is to end it. */
  private wanted: Lifetime | null = null;

  constructor(
    private readonly call: CallContext,
    private readonly meter: ShareMeter,
  ) {}

  private get state(): ShareState {
    return this.call.view().share;
  }

  private step(event: ShareEvent): void {
    this.call.show({ share: shareReducer(this.state, event) });
  }

  measured(): MeasuredShare | null {
    const { shown } = this;
    if (!shown?.sender || !isSharing(this.state)) return null;
    const { sender, since, profile, stream } = shown;
    return { stream: stream.id, mode: wireMode(this.state.mode), profile, since, read: () => sender.getStats() };
  }

  async start(mode: ShareMode = 'film'): Promise<void> {
    const { phase, peerShare } = this.call.view();
    if (phase !== 'active' || !canRequestShare(this.state)) return;
    this.step({ type: 'request', mode });
    if (peerShare?.on) return this.fail(PEER_SHARES);
    if (!MireloNative.screenShareAvailable) return this.fail('Ekran paylaşımı için uygulamanın yeni sürümü gerekli.');

    const wanted = this.call.life.part();
    this.wanted = wanted;
    MireloNative.prepareScreenShare();
    let stream: MediaStream;
    try {
      stream = await wanted.ifWanted(captureScreen(screenScale()), closeStream);
    } catch (error) {
      if (isRefusal(error)) this.step({ type: 'consent_denied' });
      else this.fail(NOT_STARTED);
      return;
    }
    wanted.own(() => closeStream(stream));
    this.step({ type: 'consent_ok' });
    if (!stream.getVideoTracks().length) return this.fail('Ekran görüntüsü alınamadı.');
    const isRelayed = await wanted.ifWanted(this.isPathOverTcp());
    this.shown = { stream, sender: null, since: 0, profile: shareProfileFor(mode, isRelayed, this.limits) };
    wanted.own(() => {
      this.shown = null;
    });
    await this.present(wanted, this.shown);
  }

  /** Tells of the screen before its picture comes, so that the other side knows what it sees. */
  private async present(wanted: Lifetime, shown: Shown): Promise<void> {
    const { life, line } = this.call;
    try {
      await wanted.ifWanted(this.call.deliver({ type: 'share', payload: this.describe(shown) }));
    } catch (error) {
      const isTaken = error instanceof ApiError && error.status === 409;
      // Otherwise the word may have arrived, though its answer has not.
      if (!isTaken) this.call.send({ type: 'share', payload: { on: false } });
      return this.fail(isTaken ? error.message || PEER_SHARES : NOT_STARTED);
    }
    const [track] = shown.stream.getVideoTracks();
    track!.addEventListener('ended', () => wanted.isOver || void this.stop(true));

    const { connection } = line!;
    const sender = connection.addTrack(track!, shown.stream);
    Object.assign(shown, { sender, since: Date.now() });
    wanted.own(() => life.isOver || connection.removeTrack(sender));
    this.preferH264(sender);
    this.step({ type: 'track_ready' });
    await wanted.ifWanted(this.applyProfile());
    await wanted.ifWanted(line!.offer().catch(() => {}));
    this.step({ type: 'negotiated' });

    const { peer, id } = this.call.view();
    const who = peer?.name || 'karşı taraf';
    const link = `mirelo://arama/${id}`;
    MireloNative.showScreenShareNotification('Ekranınız paylaşılıyor', `${who} ekranınızı görüyor`, link);
    wanted.own(() => MireloNative.cancelScreenShareNotification());
    this.meter.startAfter(FIRST_MEASURE_MS);
  }

  private fail(error: string): void {
    this.wanted?.end();
    this.step({ type: 'fail', error });
  }

  /** `byPhone`: the phone itself has ended the picture. */
  async stop(byPhone = false): Promise<void> {
    if (!isSharing(this.state) && this.state.phase !== 'consent') return;
    const wasSent = Boolean(this.shown?.sender);
    this.step({ type: byPhone ? 'track_ended' : 'stop' });
    this.wanted?.end();
    this.meter.upload();
    this.call.send({ type: 'share', payload: { on: false } });
    if (wasSent) await this.call.life.ifWanted(this.call.line!.offer().catch(() => {}));
    this.step({ type: 'stopped' });
    if (!this.call.view().peerShare?.on) this.call.show({ quality: null, qualityText: null });
  }

  setMode(mode: ShareMode): void {
    this.step({ type: 'mode', mode });
    if (this.shown && isSharing(this.state)) this.changeProfile(isRelayProfile(this.shown.profile));
  }

  dismissError(): void {
    this.step({ type: 'dismiss' });
  }

  /** A line that was lost may come back over another way. */
  async recheckPath(): Promise<void> {
    if (!this.shown?.sender) return;
    const isRelayed = await this.wanted!.ifWanted(this.isPathOverTcp());
    if (isRelayed !== isRelayProfile(this.shown.profile)) this.changeProfile(isRelayed);
  }

  private changeProfile(isRelayed: boolean): void {
    const { shown } = this;
    if (!shown) return;
    shown.profile = shareProfileFor(this.state.mode, isRelayed, this.limits);
    void this.applyProfile();
    this.call.send({ type: 'share', payload: this.describe(shown) });
  }

  /** While the screen is sent, its encoder gets its start rate from the other side's description. */
  tune(sdp: string): string {
    const { sender, profile } = this.shown ?? {};
    return sender && profile ? sdpWithBitrate(sdp, profile.start, profile.min) : sdp;
  }

  private describe({ stream, profile }: Shown): SharePayload {
    const { width = 1080, height = 1920 } = stream.getVideoTracks()[0]?.getSettings() ?? {};
    return {
      on: true,
      stream: stream.id,
      mode: wireMode(this.state.mode),
      width: Math.round(width),
      height: Math.round(height),
      fps: profile.fps,
      audio: false,
    };
  }

  /** Each agreement with the other side forgets it, so it is applied again after each. */
  async applyProfile(): Promise<void> {
    const { sender, profile, stream } = this.shown ?? {};
    if (!sender || !profile || !stream) return;
    const { width = 1080, height = 1920 } = stream.getVideoTracks()[0]?.getSettings() ?? {};
    const { degradationPreference, ...encoding } = profileEncoding(profile, Math.min(width, height));
    try {
      const parameters = sender.getParameters();
      if (!parameters.encodings.length) parameters.encodings = [{ active: true }];
      for (const one of parameters.encodings) Object.assign(one, encoding, { active: true });
      parameters.degradationPreference = degradationPreference;
      await sender.setParameters(parameters);
    } catch {
      // The stack then chooses by itself.
    }
  }

  /** Most phones have a chip for it. */
  private preferH264(sender: RTCRtpSender): void {
    try {
      const transceiver = this.call.line!.connection.getTransceivers().find((one) => one.sender === sender);
      const codecs = videoCodecs();
      const isH264 = ({ mimeType }: { mimeType: string }) => mimeType.toLowerCase() === 'video/h264';
      if (!codecs.some(isH264)) return;
      const inOrder = [...codecs.filter(isH264), ...codecs.filter((codec) => !isH264(codec))];
      transceiver?.setCodecPreferences(inOrder);
    } catch {
      // Another codec does, too.
    }
  }

  private async isPathOverTcp(): Promise<boolean> {
    try {
      return statsPath((await this.call.line!.connection.getStats()) as StatsReport).tcp;
    } catch {
      return false;
    }
  }
}
