/*
 * Captures this phone's screen and hands its picture to the call. A start goes from the checks
 * through the system's capture to the sending, then puts up the notice and tells the server. The
 * running share has a lifetime of its own that owns stream and notice, so ending it clears both.
 */
import { Dimensions, PixelRatio } from 'react-native';
import { MireloNative } from '@/platform/mireloNative';
import { captureScreen, closeStream, type MediaStream, type MediaStreamTrack, streamUrl } from '@/platform/webrtc';
import { toast } from '@/services/toastStore';
import type { Lifetime } from '../shared/lifetime';
import { isRefusal } from '../shared/media';
import type { GroupContext } from './groupContext';

const TITLE = 'Ekran paylaşımı';

/** In pixels. Small, because the screen is sent once for each participant. */
const SHORT_SIDE = 720;

/**
 * A short side of 360 points at a pixel ratio of 3 is 1080 pixels, which gives 720 / 1080, about
 * 0.67. A smaller screen keeps its size, and a reported size of 0 does not divide by zero.
 */
function screenScale(): number {
  const { width, height } = Dimensions.get('screen');
  return Math.min(1, SHORT_SIDE / Math.max(1, Math.min(width, height) * PixelRatio.get()));
}

/** Shows this phone's screen to a voice room. */
export class GroupScreen {
  /** Lasts until the share is stopped. */
  private shareLife: Lifetime | null = null;

  constructor(
    private readonly call: GroupContext,
    /** Sends the picture to everybody, or ends that with null. */
    private readonly send: (track: MediaStreamTrack | null) => Promise<void>,
  ) {}

  async start(): Promise<void> {
    const { view, show, life, poll } = this.call;
    const { space, phase, sharing, shareBusy, peers, title, conversationId } = view();
    if (!space || phase !== 'active' || sharing || shareBusy) return;
    if (!MireloNative.screenShareAvailable) {
      toast.info(TITLE, 'Ekran paylaşımı için uygulamanın yeni sürümü gerekli.');
      return;
    }
    // In a voice room everybody joins without a camera, so cam there means a shared screen.
    const sharer = peers.find(({ cam }) => cam);
    if (sharer) {
      toast.info(TITLE, `${sharer.name} şu anda ekranını paylaşıyor.`);
      return;
    }

    // Set before the first wait, so that a second tap is turned away by the check above.
    show({ shareBusy: true });
    MireloNative.prepareScreenShare();
    let stream: MediaStream;
    try {
      stream = await life.ifWanted(captureScreen(screenScale()), closeStream);
    } catch (error) {
      show({ shareBusy: false });
      if (!isRefusal(error)) toast.info(TITLE, 'Ekran paylaşımı başlatılamadı.');
      return;
    }
    const [track] = stream.getVideoTracks();
    if (!track) {
      closeStream(stream);
      show({ shareBusy: false });
      return;
    }

    const shareLife = life.part();
    this.shareLife = shareLife;
    shareLife.own(() => closeStream(stream));
    // A late event of an old track must not stop the share that came after it.
    track.addEventListener('ended', () => shareLife.isOver || this.stop());
    await shareLife.ifWanted(this.send(track));
    show({ sharing: true, shareBusy: false, shareUrl: streamUrl(stream) });
    const text = `${title || 'Ses kanalı'} · herkes görüyor`;
    MireloNative.showScreenShareNotification('Ekranınız paylaşılıyor', text, `mirelo://grup-arama/${conversationId}`);
    shareLife.own(() => MireloNative.cancelScreenShareNotification());
    poll();
  }

  stop(): void {
    if (!this.shareLife) return;
    this.shareLife.end();
    this.shareLife = null;
    // The picture is withdrawn before the poll tells the server.
    void this.send(null);
    this.call.show({ sharing: false, shareBusy: false, shareUrl: null });
    this.call.poll();
  }
}
