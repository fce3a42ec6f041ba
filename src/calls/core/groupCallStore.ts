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
  cam: boolean;
  connected: boolean;
  videoUrl: string | null;
}

/** What the screens show of the joined group call. Kept apart from its manager, which loads WebRTC. */
export interface GroupCallView {
  phase: 'idle' | 'joining' | 'active' | 'ended';
  /** A conversation's id, or minus the id of a space room. */
  conversationId: number | null;
  title: string;
  kind: CallKind;
  /** Everybody but the user. */
  peers: GroupCallPeer[];
  /** Milliseconds since 1970. */
  startedAt: number | null;
}

export const idleGroupCall: GroupCallView = {
  phase: 'idle',
  conversationId: null,
  title: '',
  kind: 'audio',
  peers: [],
  startedAt: null,
};

export const useGroupCall = create<GroupCallView>()(() => idleGroupCall);

/** The group calls that run in the user's conversations, by conversation id. */
export const useGroupLive = create<{ byConv: Record<string, LiveGroupCall> }>()(() => ({ byConv: {} }));

whenSignedOut(() => useGroupLive.setState({ byConv: {} }));
