import { captureCamera, closeStream, type MediaStream, streamUrl } from '@/platform/webrtc';
import { toast } from '@/services/toastStore';
import { mediaMessage } from '../shared/media';
import { PhoneMedia } from '../shared/phoneMedia';
import type { CallContext } from './callContext';

const PICTURE = { width: 1280, height: 720, frameRate: 30 };

/** Microphone and camera of this phone in a one-to-one call. */
export class OwnMedia extends PhoneMedia<CallContext> {
  private isCameraOpening = false;

  /** When two people call each other at once, one of the calls takes the other's `stream` over. */
  constructor(call: CallContext, stream: MediaStream | null) {
    super(call, PICTURE, stream);
  }

  /** Leaves the stream open for another call. */
  handOver(): MediaStream | null {
    const { stream } = this;
    this.stream = null;
    return stream;
  }

  /** Sends the own sound and picture over the connection. */
  join(): void {
    for (const track of this.tracks) this.call.line?.connection.addTrack(track, this.stream!);
  }

  async toggleCamera(): Promise<void> {
    const { kind, camOff } = this.call.view();
    if (kind !== 'video' || this.isCameraOpening) return;
    if (camOff && this.stream && !this.hasCamera) {
      this.isCameraOpening = true;
      const isOpen = await this.openCamera();
      this.isCameraOpening = false;
      if (!isOpen) return;
    }
    this.call.show({ camOff: !camOff });
    this.followView();
    this.tellState();
  }

  /** The camera of a call that began without one. False when it does not open. */
  private async openCamera(): Promise<boolean> {
    const { life, line, show } = this.call;
    let seen: MediaStream;
    try {
      seen = await life.ifWanted(captureCamera(this.camera), closeStream);
    } catch (error) {
      toast.error('Kamera açılamadı', mediaMessage(error, true));
      return false;
    }
    const stream = this.stream!;
    for (const track of seen.getVideoTracks()) {
      stream.addTrack(track);
      line?.connection.addTrack(track, stream);
    }
    show({ localUrl: streamUrl(stream) });
    // The other side needs the picture before it is told that the camera is on.
    await line?.offer().catch(() => {});
    return true;
  }

  /** To the other side both are on until it hears otherwise. */
  tellWhatIsOff(): void {
    const { muted, camOff } = this.call.view();
    if (muted || camOff) this.tellState();
  }

  tellState(): void {
    const { muted, camOff } = this.call.view();
    if (this.call.line) this.call.send({ type: 'state', payload: { cam: !camOff, mic: !muted } });
  }
}
