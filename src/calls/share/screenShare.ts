/*
 * Takes the own screen from the user's consent to the other side and back to idle. start captures
 * the screen, picks a profile for the path and hands over to present, which announces the share,
 * adds the track and makes a new offer. Whatever has to be undone is registered with shareLife at
 * the moment it comes into being, so stop and fail need only end that lifetime. The phase lives in
 * the call's view and changes through the reducer, while screen.sender marks whether the picture
 * is being sent.
 */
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

/** Makes a large screen smaller before it is captured. */
function screenScale(): number {
  // Dimensions are in layout units, the capture in pixels. 360 x 800 at a ratio of 3 is 1080 x
  // 2400, which has to shrink by 0.8 to fit 1920 and becomes 864 x 1920.
  const { width, height } = Dimensions.get('screen');
  const pixels = (side: number) => Math.round(side * PixelRatio.get());
  return captureScale(pixels(width), pixels(height));
}

/** The own screen, from the user's consent on. */
interface SharedScreen {
  stream: MediaStream;
  /**
   * Null until present adds the track. Measuring, tuning and applyProfile do nothing before that.
   */
  sender: RTCRtpSender | null;
  /** When it was first sent, in milliseconds since 1970. */
  since: number;
  profile: ShareProfile;
}

/** Shows this phone's screen to the other side. */
export class ScreenShare {
  /**
   * Read whenever a profile is worked out, so a new limit does not touch a running share until its
   * profile changes.
   */
  limits: ShareLimits = {};
  private screen: SharedScreen | null = null;
  /** Lasts from the request until the share is stopped. */
  private shareLife: Lifetime | null = null;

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

  /**
   * Gives the meter nothing while the screen is captured but not yet sent, or once sharing is
   * over.
   */
  measured(): MeasuredShare | null {
    const { screen } = this;
    if (!screen?.sender || !isSharing(this.state)) return null;
    const { sender, since, profile, stream } = screen;
    return { stream: stream.id, mode: wireMode(this.state.mode), profile, since, read: () => sender.getStats() };
  }

  async start(mode: ShareMode = 'film'): Promise<void> {
    const { phase, peerShare } = this.call.view();
    if (phase !== 'active' || !canRequestShare(this.state)) return;
    this.step({ type: 'request', mode });
    if (peerShare?.on) return this.fail(PEER_SHARES);
    if (!MireloNative.screenShareAvailable) return this.fail('Ekran paylaşımı için uygulamanın yeni sürümü gerekli.');

    // A part of the call's lifetime. The awaits below go through it, so that a share stopped in
    // the meantime does not go on.
    const shareLife = this.call.life.part();
    this.shareLife = shareLife;
    MireloNative.prepareScreenShare();
    let stream: MediaStream;
    try {
      stream = await shareLife.ifWanted(captureScreen(screenScale()), closeStream);
    } catch (error) {
      // A refusal is the user's own decision and shows no error; any other failure does.
      if (isRefusal(error)) this.step({ type: 'consent_denied' });
      else this.fail(NOT_STARTED);
      return;
    }
    shareLife.own(() => closeStream(stream));
    this.step({ type: 'consent_ok' });
    if (!stream.getVideoTracks().length) return this.fail('Ekran görüntüsü alınamadı.');
    // The profile depends on the path, so this has to be known before the screen is described to
    // the other side.
    const isRelayed = await shareLife.ifWanted(this.isPathOverTcp());
    this.screen = { stream, sender: null, since: 0, profile: shareProfileFor(mode, isRelayed, this.limits) };
    // Once the lifetime ends, the other methods find no screen and leave the connection alone.
    shareLife.own(() => {
      this.screen = null;
    });
    await this.present(shareLife, this.screen);
  }

  /** Announces the screen before it sends its picture, so that the other side does not take it for the camera. */
  private async present(shareLife: Lifetime, screen: SharedScreen): Promise<void> {
    const { life, line } = this.call;
    try {
      await shareLife.ifWanted(this.call.deliver({ type: 'share', payload: this.describe(screen) }));
    } catch (error) {
      const isTaken = error instanceof ApiError && error.status === 409;
      // Unless the server has refused, the other side may have been told of the share, and only the answer got lost.
      if (!isTaken) this.call.send({ type: 'share', payload: { on: false } });
      return this.fail(isTaken ? error.message || PEER_SHARES : NOT_STARTED);
    }
    const [track] = screen.stream.getVideoTracks();
    // After the end of this share the event no longer counts, so it cannot stop a later one.
    track!.addEventListener('ended', () => shareLife.isOver || void this.stop(true));

    const { connection } = line!;
    const sender = connection.addTrack(track!, screen.stream);
    // Has to come before applyProfile, which returns at once without a sender.
    Object.assign(screen, { sender, since: Date.now() });
    // When the whole call is over, the connection is not touched any more.
    shareLife.own(() => life.isOver || connection.removeTrack(sender));
    // The order of codecs goes into the offer, so it is set before the offer is made.
    this.preferH264(sender);
    this.step({ type: 'track_ready' });
    await shareLife.ifWanted(this.applyProfile());
    // A failed offer does not end the share; the steps after it still run.
    await shareLife.ifWanted(line!.offer().catch(() => {}));
    this.step({ type: 'negotiated' });

    const { peer, id } = this.call.view();
    const who = peer?.name || 'karşı taraf';
    const link = `mirelo://arama/${id}`;
    MireloNative.showScreenShareNotification('Ekranınız paylaşılıyor', `${who} ekranınızı görüyor`, link);
    shareLife.own(() => MireloNative.cancelScreenShareNotification());
    this.meter.startAfter(FIRST_MEASURE_MS);
  }

  /**
   * Ending the lifetime first closes the capture and undoes what was set up, then the error is
   * shown. Also fits a failure before there was a lifetime.
   */
  private fail(error: string): void {
    this.shareLife?.end();
    this.step({ type: 'fail', error });
  }

  /** `byPhone`: the phone has ended the capture by itself. */
  async stop(byPhone = false): Promise<void> {
    if (!isSharing(this.state) && this.state.phase !== 'consent') return;
    // Read before the lifetime ends, since that clears the screen.
    const wasSent = Boolean(this.screen?.sender);
    this.step({ type: byPhone ? 'track_ended' : 'stop' });
    this.shareLife?.end();
    this.meter.upload();
    this.call.send({ type: 'share', payload: { on: false } });
    // Only an added track calls for a new offer without it. The wait belongs to the call, as the
    // share's lifetime is already over.
    if (wasSent) await this.call.life.ifWanted(this.call.line!.offer().catch(() => {}));
    this.step({ type: 'stopped' });
    // The label is shared by both directions. While the other side shares, it may be about that
    // screen and stays.
    if (!this.call.view().peerShare?.on) this.call.show({ quality: null, qualityText: null });
  }

  /**
   * Without a running share only the mode is noted. Otherwise the last known kind of path is kept,
   * not measured again.
   */
  setMode(mode: ShareMode): void {
    this.step({ type: 'mode', mode });
    if (this.screen && isSharing(this.state)) this.changeProfile(isRelayProfile(this.screen.profile));
  }

  dismissError(): void {
    this.step({ type: 'dismiss' });
  }

  /** After a lost connection the new path may take less. */
  async recheckPath(): Promise<void> {
    if (!this.screen?.sender) return;
    const isRelayed = await this.shareLife!.ifWanted(this.isPathOverTcp());
    // An unchanged kind of path leaves encoder and other side undisturbed. A change from direct to
    // TCP takes film from 1080p30 to 720p30.
    if (isRelayed !== isRelayProfile(this.screen.profile)) this.changeProfile(isRelayed);
  }

  private changeProfile(isRelayed: boolean): void {
    const { screen } = this;
    if (!screen) return;
    screen.profile = shareProfileFor(this.state.mode, isRelayed, this.limits);
    void this.applyProfile();
    // Mode and frame rate are part of the description, so the other side hears of them again.
    this.call.send({ type: 'share', payload: this.describe(screen) });
  }

  /** Puts the encoder's start rate into a received description while the screen is being sent. */
  tune(sdp: string): string {
    const { sender, profile } = this.screen ?? {};
    return sender && profile ? sdpWithBitrate(sdp, profile.start, profile.min) : sdp;
  }

  private describe({ stream, profile }: SharedScreen): SharePayload {
    // A track that does not tell its size is taken for an upright 1080 x 1920 screen.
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

  /** Runs again after each offer and answer, which reset the sender's settings. */
  async applyProfile(): Promise<void> {
    const { sender, profile, stream } = this.screen ?? {};
    if (!sender || !profile || !stream) return;
    const { width = 1080, height = 1920 } = stream.getVideoTracks()[0]?.getSettings() ?? {};
    // The short side counts: 1080 pixels with the 720p profile give a scale of 1.5. The preference
    // is split off because it belongs to the parameters as a whole, not to an encoding.
    const { degradationPreference, ...encoding } = profileEncoding(profile, Math.min(width, height));
    try {
      // WebRTC accepts changed settings only on the object it has just handed out, so this is read
      // anew each time.
      const parameters = sender.getParameters();
      if (!parameters.encodings.length) parameters.encodings = [{ active: true }];
      for (const one of parameters.encodings) Object.assign(one, encoding, { active: true });
      parameters.degradationPreference = degradationPreference;
      await sender.setParameters(parameters);
    } catch {
      // WebRTC then chooses by itself.
    }
  }

  /** Most phones encode it in hardware. */
  private preferH264(sender: RTCRtpSender): void {
    try {
      const transceiver = this.call.line!.connection.getTransceivers().find((one) => one.sender === sender);
      const codecs = videoCodecs();
      const isH264 = ({ mimeType }: { mimeType: string }) => mimeType.toLowerCase() === 'video/h264';
      if (!codecs.some(isH264)) return;
      // The other codecs stay behind H264 in their old order, so that a side without it can still
      // agree on one.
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
      // Unreadable statistics count as a path without TCP, which leads to the fuller profile.
      return false;
    }
  }
}
