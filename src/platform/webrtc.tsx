import { PermissionsAndroid, type StyleProp, type ViewStyle } from 'react-native';
import type { MediaStream, MediaStreamTrack, RTCPeerConnection } from 'react-native-webrtc';

export type {
  MediaStream,
  MediaStreamTrack,
  RTCPeerConnection,
  RTCRtpSender,
  RTCRtpTransceiver,
} from 'react-native-webrtc';

function findStack(): typeof import('react-native-webrtc') | null {
  try {
    return require('react-native-webrtc');
  } catch {
    // The installed app lacks the package's native part.
    return null;
  }
}

const stack = findStack();

/** Whether this device can hold calls. */
export const hasRTC = stack !== null;

export interface IceServer {
  urls?: string | string[];
  username?: string;
  credential?: string;
}

export interface CameraSettings {
  facing: 'user' | 'environment';
  width: number;
  height: number;
  frameRate: number;
}

/** What a refused microphone fails with. */
const refusedMicrophone = (): Error => Object.assign(new Error('mic'), { name: 'NotAllowedError' });

const cameraConstraints = ({ facing, width, height, frameRate }: CameraSettings) => ({
  facingMode: facing,
  width,
  height,
  frameRate,
});

/** The package rewrites the list that it is given. */
export const newConnection = (iceServers: readonly IceServer[]): RTCPeerConnection =>
  new stack!.RTCPeerConnection({ iceServers: iceServers.map((server) => ({ ...server })) });

export const newStream = (): MediaStream => new stack!.MediaStream();

/** The package fails with records that are no errors, and says only in their text that the user has refused. */
function fail({ name, message = '' }: { name: string; message?: string }): never {
  const isRefused = name === 'SecurityError' || message.includes('NotAllowedError');
  throw Object.assign(new Error('', { cause: message }), { name: isRefused ? 'NotAllowedError' : name });
}

/** The microphone, and the camera if it is asked for and allowed. */
export async function captureMedia(camera: CameraSettings | null): Promise<MediaStream> {
  const { RECORD_AUDIO, CAMERA } = PermissionsAndroid.PERMISSIONS;
  const answers = await PermissionsAndroid.requestMultiple(camera ? [RECORD_AUDIO, CAMERA] : [RECORD_AUDIO]);
  if (answers[RECORD_AUDIO] !== 'granted') throw refusedMicrophone();
  const video = camera !== null && answers[CAMERA] === 'granted' && cameraConstraints(camera);
  return stack!.mediaDevices.getUserMedia({ audio: true, video }).catch(fail);
}

export const captureCamera = (camera: CameraSettings): Promise<MediaStream> =>
  stack!.mediaDevices.getUserMedia({ audio: false, video: cameraConstraints(camera) }).catch(fail);

/** Looks through the phone's other camera, with the same picture: a size that is left out becomes the largest. */
export async function turnCamera(stream: MediaStream, facing: CameraSettings['facing']): Promise<void> {
  const [track] = stream.getVideoTracks();
  await track?.applyConstraints({ ...track.getConstraints(), facingMode: facing });
}

/**
 * Begins a camera anew. The phone takes it away from an app that is left, or gives it to another one, and does not give
 * it back by itself.
 */
export function renewCamera(track: MediaStreamTrack): void {
  if (!track.enabled) return;
  track.enabled = false;
  track.enabled = true;
}

/** The phone's screen without its sound, made smaller by `scale`. */
export const captureScreen = (scale: number): Promise<MediaStream> =>
  stack!.mediaDevices.getDisplayMedia({ android: { resolutionScale: scale } }).catch(fail);

/** Stops what the stream holds and lets go of it. For streams of either side. */
export function closeStream(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
  stream.release();
}

/** The same for one track of a stream that goes on. */
export function closeTrack(stream: MediaStream, track: MediaStreamTrack): void {
  track.stop();
  stream.removeTrack(track);
  track.release();
}

/** The text by which an `RTCView` finds the stream. */
export const streamUrl = (stream: MediaStream): string => stream.toURL();

/** The sound of a received stream. */
export interface PlayedStream {
  /** From 0 to 1. */
  setVolume(volume: number): void;
  stop(): void;
}

/** Plays the sound of a received stream. A phone plays it by itself. */
export const playStream = (stream: MediaStream): PlayedStream => ({
  setVolume(volume) {
    for (const track of stream.getAudioTracks()) track._setVolume(volume);
  },
  stop() {},
});

/** The codecs that this device can receive, as a transceiver takes them. */
export const videoCodecs = () => stack!.RTCRtpReceiver.getCapabilities('video').codecs;

interface RTCViewProps {
  streamURL: string | null | undefined;
  /** To fill the area, or to show all of the picture; to fill it when left out. */
  objectFit?: 'contain' | 'cover';
  /** For the own front camera. */
  mirror?: boolean;
  /** 1 for a video that lies over another one. */
  zOrder?: 0 | 1;
  style?: StyleProp<ViewStyle>;
}

/** Draws a stream. */
export function RTCView({ streamURL, objectFit = 'cover', ...props }: RTCViewProps) {
  return stack && streamURL ? <stack.RTCView streamURL={streamURL} objectFit={objectFit} {...props} /> : null;
}
