import { create } from 'zustand';
import type { Badge } from '@/api/records/people';

/** The query key of the user's own badge collection. */
export const MY_BADGES_KEY = ['my-badges'] as const;

interface BadgeSheetState {
  /** The badge shown; null while the sheet is closed. */
  badge: Badge | null;
  /** The user has not earned it yet. */
  locked: boolean;
  open(badge: Badge, locked?: boolean): void;
  close(): void;
}

export const useBadgeSheet = create<BadgeSheetState>()((set) => ({
  badge: null,
  locked: false,
  open: (badge, locked = false) => set({ badge, locked }),
  close: () => set({ badge: null, locked: false }),
}));
