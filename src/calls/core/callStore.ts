import { create } from 'zustand';
import type { CallKind, CallPeer } from '@/api/records/calls';
import { type ShareState, shareInitial } from './screenShareModel';

export type CallPhase =
  'idle' | 'media' | 'calling' | 'ringing' | 'incoming' | 'connecting' | 'active' | 'reconnecting' | 'ended';

/** What the screens show of the one-to-one call. Kept apart from its manager, which loads WebRTC. */
export interface CallView {
  phase: CallPhase;
  id: number | null;
  kind: CallKind;
  conversationId: number | null;
  peer: CallPeer | null;
  /** When the media first connected, in milliseconds since 1970. */
  connectedAt: number | null;
  share: ShareState;
}

export const idleCall: CallView = {
  phase: 'idle',
  id: null,
  kind: 'audio',
  conversationId: null,
  peer: null,
  connectedAt: null,
  share: shareInitial,
};

export const useCall = create<CallView>()(() => idleCall);
