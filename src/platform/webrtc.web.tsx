import { useEffect, useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { View } from 'react-native';

// The phone's package cannot be loaded in a browser; the browser brings its own.
export const { MediaStream, RTCIceCandidate, RTCPeerConnection, RTCSessionDescription } = globalThis as typeof window;
export const mediaDevices = typeof navigator === 'undefined' ? undefined : navigator.mediaDevices;

interface RTCViewProps {
  stream?: MediaStream | null;
  objectFit?: 'contain' | 'cover';
  mirror?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function RTCView({ stream, objectFit = 'contain', mirror = false, style }: RTCViewProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (video.current) video.current.srcObject = stream ?? null;
  }, [stream]);
  return (
    <View style={style}>
      <video
        ref={video}
        autoPlay
        playsInline
        style={{ width: '100%', height: '100%', objectFit, transform: mirror ? 'scaleX(-1)' : undefined }}
      />
    </View>
  );
}
