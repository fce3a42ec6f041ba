import {
  type CameraSettings,
  captureMedia,
  closeStream,
  closeTrack,
  hasRTC,
  type MediaStream,
  renewCamera,
  streamUrl,
  turnCamera,
} from '@/platform/webrtc';
import { whenBack } from '@/services/whenBack';
import type { Lifetime } from './lifetime';

/** What a call shows of the own microphone and camera. */
interface MediaView {
  muted: boolean;
  camOff: boolean;
  facing: CameraSettings['facing'];
  localUrl: string | null;
}

interface MediaContext {
  readonly life: Lifetime;
  readonly view: () => MediaView;
  readonly show: (changes: Partial<MediaView>) => void;
}

/** Microphone and camera of this phone, for one call. */
export abstract class PhoneMedia<Call extends MediaContext> {
  private isTurning = false;

  constructor(
    protected readonly call: Call,
    private readonly picture: Omit<CameraSettings, 'facing'>,
    protected stream: MediaStream | null = null,
  ) {
    call.life.own(() => this.stream && closeStream(this.stream));
    call.life.own(
      whenBack(() => {
        for (const track of this.stream?.getVideoTracks() ?? []) renewCamera(track);
      }),
    );
  }

  /** Tells the others whether microphone and camera are on. */
  abstract tellState(): void;

  get tracks() {
    return this.stream?.getTracks() ?? [];
  }

  get hasCamera(): boolean {
    return Boolean(this.stream?.getVideoTracks().length);
  }

  protected get camera(): CameraSettings {
    return { ...this.picture, facing: this.call.view().facing };
  }

  async open(withCamera: boolean): Promise<void> {
    if (!hasRTC) throw new Error('Arama yalnızca telefon uygulamasında yapılabilir.');
    if (!withCamera) this.dropCamera();
    if (!this.stream || (withCamera && !this.hasCamera)) {
      const stream = await this.call.life.ifWanted(captureMedia(withCamera ? this.camera : null), closeStream);
      if (this.stream) closeStream(this.stream);
      this.stream = stream;
    }
    // Without permission for the camera the call goes on with sound alone, and says so.
    if (withCamera && !this.hasCamera) this.call.show({ camOff: true });
    this.call.show({ localUrl: withCamera && this.hasCamera ? streamUrl(this.stream) : null });
    this.followView();
  }

  /** Whoever chose to talk only must not be seen. */
  private dropCamera(): void {
    const { stream } = this;
    for (const track of stream?.getVideoTracks() ?? []) closeTrack(stream!, track);
  }

  toggleMute(): void {
    this.call.show({ muted: !this.call.view().muted });
    this.followView();
    this.tellState();
  }

  async switchCamera(): Promise<void> {
    const { stream } = this;
    if (!stream || !this.hasCamera || this.isTurning) return;
    this.isTurning = true;
    const facing = this.call.view().facing === 'user' ? 'environment' : 'user';
    try {
      await this.call.life.ifWanted(turnCamera(stream, facing), () => closeStream(stream));
      this.call.show({ facing });
    } catch {
      // A device with one camera goes on with it.
    }
    this.isTurning = false;
  }

  /** Switches microphone and camera as the buttons show, also when they open only after a tap. */
  protected followView(): void {
    const { muted, camOff } = this.call.view();
    for (const track of this.tracks) track.enabled = track.kind === 'audio' ? !muted : !camOff;
  }
}
