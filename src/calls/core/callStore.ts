import { create } from 'zustand';
import type { CallKind, CallPeer } from '@/api/records/calls';
import { type ShareInfo, type ShareQuality, type ShareState, shareInitial } from './screenShareModel';

export type CallPhase =
  /** No call. */
  | 'idle'
  /** Microphone and camera are being opened: before a call is placed, and after "answer". */
  | 'media'
  /** The server is being asked for the call. */
  | 'calling'
  /** It rings at the other side. */
  | 'ringing'
  /** It rings here. */
  | 'incoming'
  /** Answered; sound and picture are on their way. */
  | 'connecting'
  | 'active'
  /** The line is lost and being restored. */
  | 'reconnecting'
  /** Over. The screen still says why. */
  | 'ended';

/** What the screens show of the one-to-one call. Kept apart from its manager, which loads WebRTC. */
export interface CallView {
  phase: CallPhase;
  id: number | null;
  kind: CallKind;
  role: 'caller' | 'callee';
  conversationId: number | null;
  peer: CallPeer | null;
  muted: boolean;
  camOff: boolean;
  speaker: boolean;
  facing: 'user' | 'environment';
  /** Camera and microphone of the other side. */
  peerCam: boolean;
  peerMic: boolean;
  /** Addresses of streams for `RTCView`. */
  localUrl: string | null;
  remoteUrl: string | null;
  /** The other side's shared screen. */
  screenUrl: string | null;
  /** When the media first connected, in milliseconds since 1970. */
  connectedAt: number | null;
  endText: string | null;
  /** The server does not answer. */
  netWarn: boolean;
  /** Seconds that it still rings. */
  ringLeft: number | null;
  /** The own screen share. */
  share: ShareState;
  peerShare: ShareInfo | null;
  /** Loudness of the shared screen, from 0 to 100. */
  shareVolume: number;
  quality: ShareQuality | null;
  qualityText: string | null;
}

export const idleCall: CallView = {
  phase: 'idle',
  id: null,
  kind: 'audio',
  role: 'caller',
  conversationId: null,
  peer: null,
  muted: false,
  camOff: false,
  speaker: false,
  facing: 'user',
  peerCam: true,
  peerMic: true,
  localUrl: null,
  remoteUrl: null,
  screenUrl: null,
  connectedAt: null,
  endText: null,
  netWarn: false,
  ringLeft: null,
  share: shareInitial,
  peerShare: null,
  shareVolume: 100,
  quality: null,
  qualityText: null,
};

export const useCall = create<CallView>()(() => idleCall);

/** A call rings or runs: there can be no second one. */
export const isLive = (phase: CallPhase): boolean => phase !== 'idle' && phase !== 'ended';
