import {
  type CameraWish,
  captureCamera,
  captureMedia,
  closeStream,
  hasRTC,
  type MediaStream,
  streamUrl,
  turnCamera,
} from '@/platform/webrtc';
import { toast } from '@/services/toastStore';
import type { CallContext } from './callContext';
import { mediaMessage } from './shared/media';

const camera = (facing: CameraWish['facing']): CameraWish => ({ facing, width: 1280, height: 720, frameRate: 30 });

/** Microphone and camera of this phone, for one call. */
export class OwnMedia {
  private isCameraOpening = false;

  /** A call that two people place at once becomes another one: `stream` comes from the first. */
  constructor(
    private readonly call: CallContext,
    private stream: MediaStream | null = null,
  ) {
    call.life.own(() => this.stream && closeStream(this.stream));
  }

  get tracks() {
    return this.stream?.getTracks() ?? [];
  }

  private get hasCamera(): boolean {
    return Boolean(this.stream?.getVideoTracks().length);
  }

  /** Leaves the stream open for another call. */
  handOver(): MediaStream | null {
    const { stream } = this;
    this.stream = null;
    return stream;
  }

  async open(withCamera: boolean): Promise<void> {
    if (!hasRTC) throw new Error('Arama yalnızca telefon uygulamasında yapılabilir.');
    if (!withCamera) this.dropCamera();
    if (!this.stream || (withCamera && !this.hasCamera)) {
      const opening = captureMedia(withCamera ? camera(this.call.view().facing) : null);
      const stream = await this.call.life.ifWanted(opening, closeStream);
      if (this.stream) closeStream(this.stream);
      this.stream = stream;
    }
    // Without permission for the camera the call goes on with sound alone, and says so.
    if (withCamera && !this.hasCamera) this.call.show({ camOff: true });
    this.call.show({ localUrl: withCamera && this.hasCamera ? streamUrl(this.stream) : null });
    this.followView();
  }

  /** Nobody may be seen who chose to talk only. */
  private dropCamera(): void {
    for (const track of this.stream?.getVideoTracks() ?? []) {
      track.stop();
      this.stream?.removeTrack(track);
    }
  }

  /** Gives the connection what the phone hears and sees. */
  join(): void {
    for (const track of this.tracks) this.call.line?.connection.addTrack(track, this.stream!);
  }

  toggleMute(): void {
    this.call.show({ muted: !this.call.view().muted });
    this.followView();
    this.tellState();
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
    const { life, line, view, show } = this.call;
    let seen: MediaStream;
    try {
      seen = await life.ifWanted(captureCamera(camera(view().facing)), closeStream);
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
    // The other side has to know the picture before it hears that the camera is on.
    await line?.offer().catch(() => {});
    return true;
  }

  async switchCamera(): Promise<void> {
    const [track] = this.stream?.getVideoTracks() ?? [];
    if (!track) return;
    const facing = this.call.view().facing === 'user' ? 'environment' : 'user';
    try {
      await this.call.life.ifWanted(turnCamera(track, facing));
      this.call.show({ facing });
    } catch {
      // A device with one camera goes on with it.
    }
  }

  tellState(): void {
    const { muted, camOff } = this.call.view();
    if (this.call.line) this.call.send({ type: 'state', payload: { cam: !camOff, mic: !muted } });
  }

  /** What the buttons say holds also for a microphone that opened after they were pressed. */
  private followView(): void {
    const { muted, camOff } = this.call.view();
    for (const track of this.tracks) track.enabled = track.kind === 'audio' ? !muted : !camOff;
  }
}
