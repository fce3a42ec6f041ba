import { create } from 'zustand';
import type { CallKind, LiveGroupCall } from '@/api/records/calls';
import { whenSignedOut } from '@/api/sessionStore';

export interface GroupCallPeer {
  id: number;
  name: string;
  avatar: string | null;
  /** Staff of the product. */
  mirelo: boolean;
  mic: boolean;
  /** In a voice room: shares the screen. */
  cam: boolean;
  connected: boolean;
  videoUrl: string | null;
}

type GroupCallPhase = 'idle' | 'joining' | 'active' | 'ended';

/** What the screens show of the joined group call. Kept apart from its manager, which loads WebRTC. */
export interface GroupCallView {
  phase: GroupCallPhase;
  id: number | null;
  /** A conversation's id, or minus the id of a space room. */
  conversationId: number | null;
  title: string;
  kind: CallKind;
  /** How many people the server lets in. */
  max: number;
  muted: boolean;
  camOff: boolean;
  speaker: boolean;
  /** Nobody else is heard. */
  deaf: boolean;
  facing: 'user' | 'environment';
  /** Addresses of streams for `RTCView`: the own camera, and the own screen while it is shared. */
  localUrl: string | null;
  shareUrl: string | null;
  /** Everybody but the user. */
  peers: GroupCallPeer[];
  /** Milliseconds since 1970. */
  startedAt: number | null;
  /** The server does not answer. */
  netWarn: boolean;
  /** Null lets the screen choose the words. */
  endText: string | null;
  /** The voice room of a space: there is no camera, and one person at a time may share a screen. */
  space: boolean;
  sharing: boolean;
  /** The phone is being asked for its screen. */
  shareBusy: boolean;
}

export const idleGroupCall: GroupCallView = {
  phase: 'idle',
  id: null,
  conversationId: null,
  title: '',
  kind: 'audio',
  max: 8,
  muted: false,
  camOff: true,
  speaker: true,
  deaf: false,
  facing: 'user',
  localUrl: null,
  shareUrl: null,
  peers: [],
  startedAt: null,
  netWarn: false,
  endText: null,
  space: false,
  sharing: false,
  shareBusy: false,
};

export const useGroupCall = create<GroupCallView>()(() => idleGroupCall);

/** A group call is being joined, or runs. */
export const groupBusy = (phase: GroupCallPhase = useGroupCall.getState().phase): boolean =>
  phase === 'joining' || phase === 'active';

/** The group calls that run in the user's conversations, by conversation id. */
export const useGroupLive = create<{ byConv: Record<string, LiveGroupCall> }>()(() => ({ byConv: {} }));

whenSignedOut(() => useGroupLive.setState({ byConv: {} }));
