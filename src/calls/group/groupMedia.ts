import { type RTCPeerConnection, type RTCRtpTransceiver, streamUrl } from '@/platform/webrtc';
import { toast } from '@/services/toastStore';
import { PhoneMedia } from '../shared/phoneMedia';
import type { GroupContext } from './groupContext';

const PICTURE = { width: 640, height: 480, frameRate: 24 };

/** Lets a transceiver send, too, not only receive. */
export function allowSending(transceiver: RTCRtpTransceiver): void {
  try {
    transceiver.direction = 'sendrecv';
  } catch {
    // Some WebRTC stacks set the direction by themselves, and refuse this.
  }
}

/** Microphone and camera of this phone in a group call. */
export class GroupMedia extends PhoneMedia<GroupContext> {
  constructor(call: GroupContext) {
    super(call, PICTURE);
  }

  get isSeen(): boolean {
    return this.hasCamera && !this.call.view().camOff;
  }

  tellState(): void {
    this.call.poll();
  }

  toggleCamera(): void {
    if (!this.hasCamera) {
      toast.info('Kamera', 'Bu aramaya kamerasız katıldınız. Kamerayı açmak için ayrılıp görüntülü katılın.');
      return;
    }
    const camOff = !this.call.view().camOff;
    this.call.show({ camOff, localUrl: camOff ? null : streamUrl(this.stream!) });
    this.followView();
    this.tellState();
  }

  /** Offers the own sound and picture, and room for a kind that only the other side may have. */
  offerTo(connection: RTCPeerConnection): void {
    for (const track of this.tracks) connection.addTrack(track, this.stream!);
    const kinds = this.call.view().kind === 'video' ? (['audio', 'video'] as const) : (['audio'] as const);
    for (const kind of kinds) {
      if (!this.tracks.some((track) => track.kind === kind)) connection.addTransceiver(kind, { direction: 'recvonly' });
    }
  }

  /** Sends through the transceivers that the other side has offered. */
  async answerTo(connection: RTCPeerConnection): Promise<void> {
    for (const track of this.tracks) {
      const isFree = ({ sender, receiver }: RTCRtpTransceiver) => !sender.track && receiver.track?.kind === track.kind;
      const transceiver = connection.getTransceivers().find(isFree);
      if (transceiver) {
        await transceiver.sender.replaceTrack(track);
        allowSending(transceiver);
      } else {
        connection.addTrack(track, this.stream!);
      }
    }
  }
}
