import { type ComponentProps, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type * as phone from './webrtc';

// The phone's package cannot be loaded in a browser; the browser brings its own. Both keep to the same standard, and
// the app is written against the package's types.

type Stream = phone.MediaStream;
const asPhone = (stream: MediaStream) => stream as unknown as Stream;
const asBrowser = (stream: Stream) => stream as unknown as MediaStream;

/** A page that did not come over a safe connection has no microphone. */
export const hasRTC = typeof RTCPeerConnection !== 'undefined' && Boolean(navigator.mediaDevices);

const refusedMicrophone = (): Error => Object.assign(new Error('mic'), { name: 'NotAllowedError' });

const cameraConstraints = ({ facing, width, height, frameRate }: phone.CameraSettings) => ({
  facingMode: facing,
  width,
  height,
  frameRate,
});

/** The open connections, for `turnCamera`. */
let connections: RTCPeerConnection[] = [];

export const newConnection: typeof phone.newConnection = (iceServers) => {
  const connection = new RTCPeerConnection({ iceServers: iceServers as RTCIceServer[] });
  connections = [...connections.filter(({ signalingState }) => signalingState !== 'closed'), connection];
  return connection as unknown as phone.RTCPeerConnection;
};

export const newStream: typeof phone.newStream = () => asPhone(new MediaStream());

const isRefusal = (error: unknown) => error instanceof DOMException && error.name === 'NotAllowedError';

async function captureSound(): Promise<Stream> {
  try {
    return asPhone(await navigator.mediaDevices.getUserMedia({ audio: true }));
  } catch (error) {
    throw isRefusal(error) ? refusedMicrophone() : error;
  }
}

export const captureMedia: typeof phone.captureMedia = async (camera) => {
  if (!camera) return captureSound();
  try {
    return asPhone(await navigator.mediaDevices.getUserMedia({ audio: true, video: cameraConstraints(camera) }));
  } catch {
    // A browser refuses the microphone, too, when only the camera is missing or forbidden.
    return captureSound();
  }
};

export const captureCamera: typeof phone.captureCamera = async (camera) =>
  asPhone(await navigator.mediaDevices.getUserMedia({ video: cameraConstraints(camera) }));

/** A browser's track belongs to one camera, so it is replaced in the stream and in every connection. */
export const turnCamera: typeof phone.turnCamera = async (phoneStream, facing) => {
  const stream = asBrowser(phoneStream);
  const [seen] = stream.getVideoTracks();
  const cameras = (await navigator.mediaDevices.enumerateDevices()).filter(({ kind }) => kind === 'videoinput');
  if (!seen || cameras.length < 2) throw new Error('There is no other camera.');
  const { deviceId, facingMode } = seen.getSettings();
  const open = (which: MediaTrackConstraints) =>
    navigator.mediaDevices.getUserMedia({ video: { ...seen.getConstraints(), ...which } });
  // A computer's cameras do not say which way they face: take the next one.
  const next = cameras[(cameras.findIndex((camera) => camera.deviceId === deviceId) + 1) % cameras.length];
  // A phone opens one camera at a time.
  seen.stop();
  const other = await open(
    facingMode ? { facingMode: { exact: facing } } : { deviceId: { exact: next!.deviceId } },
  ).catch(() => open({ deviceId }));
  for (const track of other.getVideoTracks()) {
    track.enabled = seen.enabled;
    stream.removeTrack(seen);
    stream.addTrack(track);
    for (const sender of connections.flatMap((connection) => connection.getSenders()))
      if (sender.track === seen) await sender.replaceTrack(track);
  }
};

/** Calls in a browser share no screen: `MireloNative` says so before anybody comes here. */
export const captureScreen: typeof phone.captureScreen = async () =>
  asPhone(await navigator.mediaDevices.getDisplayMedia({ audio: false }));

/** A browser's streams have no address: they are found by their id while they are open. */
const openStreams = new Map<string, MediaStream>();

export const streamUrl: typeof phone.streamUrl = (stream) => {
  openStreams.set(stream.id, asBrowser(stream));
  return stream.id;
};

/** A page keeps its camera. */
export const renewCamera: typeof phone.renewCamera = () => {};

export const closeStream: typeof phone.closeStream = (stream) => {
  for (const track of stream.getTracks()) track.stop();
  openStreams.delete(stream.id);
};

export const closeTrack: typeof phone.closeTrack = (stream, track) => {
  track.stop();
  stream.removeTrack(track);
};

/** A browser plays only what an element holds, and a call without pictures draws none. */
export const playStream: typeof phone.playStream = (stream) => {
  const element = new Audio();
  element.srcObject = asBrowser(stream);
  element.autoplay = true;
  return {
    setVolume(volume) {
      element.volume = volume;
    },
    stop() {
      element.pause();
      element.srcObject = null;
    },
  };
};

export const videoCodecs = () => RTCRtpReceiver.getCapabilities('video')?.codecs ?? [];

/** Silent: `playStream` plays the sound. */
export function RTCView({ streamURL, objectFit = 'cover', mirror, style }: ComponentProps<typeof phone.RTCView>) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (video.current) video.current.srcObject = openStreams.get(streamURL ?? '') ?? null;
  }, [streamURL]);
  return (
    <View style={[{ overflow: 'hidden' }, style]}>
      <video
        ref={video}
        autoPlay
        muted
        playsInline
        style={{ width: '100%', height: '100%', objectFit, transform: mirror ? 'scaleX(-1)' : undefined }}
      />
    </View>
  );
}
