import { create } from 'zustand';
import { whenSignedOut } from '@/api/sessionStore';
import { kv } from '@/api/storage';

const ENABLED_KEY = 'community.enabled.v1';

interface CommunitySwitch {
  /** The app offers the community. */
  on: boolean;
  set(on: boolean): void;
}

/** Kept on the phone, so that a start shows the tabs of the last time. */
export const useCommunityEnabled = create<CommunitySwitch>()((set, get) => ({
  on: kv.getString(ENABLED_KEY) === '1',
  set(on) {
    if (on === get().on) return;
    set({ on });
    if (on) kv.set(ENABLED_KEY, '1');
    else kv.remove(ENABLED_KEY);
  },
}));

interface CommunityUnread {
  /** Unread notifications. */
  n: number;
  /** Follow requests that wait for an answer. */
  requests: number;
  set(values: { n?: number | null; requests?: number | null }): void;
}

export const useCommunityUnread = create<CommunityUnread>()((set) => ({
  n: 0,
  requests: 0,
  set: (values) => set((old) => ({ n: values.n ?? old.n, requests: values.requests ?? old.requests })),
}));

whenSignedOut(() => useCommunityUnread.getState().set({ n: 0, requests: 0 }));
