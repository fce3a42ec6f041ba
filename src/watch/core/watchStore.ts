import { create } from 'zustand';
import type { WatchReaction, WatchSession } from '@/api/records/watch';

export interface ConvWatch {
  session: WatchSession | null;
  loaded: boolean;
  /** Rises whenever playback changed. */
  rev: number;
  floating: WatchReaction[];
}

interface WatchState {
  /** By conversation key. */
  convs: Record<string, ConvWatch>;
  /** The conversation key that the mini player shows. */
  mini: number | null;
}

export const useWatch = create<WatchState>()(() => ({ convs: {}, mini: null }));
