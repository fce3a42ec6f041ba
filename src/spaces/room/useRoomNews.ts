import { focusManager } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AccessibilityInfo, AppState } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { SpaceMessage } from '@/api/records/spaces';
import { whenSignedOut } from '@/api/sessionStore';
import { sendInOrder } from '@/services/sendInOrder';
import { useAppActive } from '@/ui/motion';
import { wordsOf } from './messageTexts';
import { fetchNews, newestHeld, type RoomPlace } from './roomData';

const POLL_MS = 6000;

const ignore = () => {};

/**
 * Calls `act` again and again, but not while the app is in the background. The cache's own interval would begin anew
 * with every message that a poll brings.
 */
export function useEvery(intervalMs: number, act: () => unknown): void {
  const tick = useEffectEvent(() => {
    if (focusManager.isFocused()) act();
  });
  useEffect(() => {
    const timer = setInterval(() => tick(), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs]);
}

/** Asks for new messages as long as the room's screen exists, also beneath another one. */
export function useRoomNews(place: RoomPlace, isOn: boolean): void {
  useEvery(POLL_MS, () => {
    // The next time asks for the same again.
    if (isOn) fetchNews(place).catch(ignore);
  });
}

/** The newest message that was seen in each room, with its threads, and how far the room is marked as read. */
const reads = new Map<number, { seen: number; marked: number }>();
whenSignedOut(() => reads.clear());

/**
 * Tells the server what has been read: only what came, or still stood there, while the room was in front. A mark counts
 * for the room and its threads, so whoever reads in a thread marks nothing while something new waits in the room.
 */
async function markRead({ roomId, root }: RoomPlace, newest: number): Promise<void> {
  const { seen, marked } = reads.get(roomId) ?? { seen: 0, marked: 0 };
  const now = Math.max(seen, newest);
  reads.set(roomId, { seen: now, marked });
  if (root) {
    const room = { roomId, root: null };
    await fetchNews(room);
    const inRoom = newestHeld(room);
    if (!inRoom || inRoom > marked) return;
  }
  reads.set(roomId, { seen: now, marked: now });
  await getApi().spaces.read(roomId, now);
}

export function useReadMark(place: RoomPlace, messages: readonly SpaceMessage[]): void {
  const { roomId, root } = place;
  const isActive = useAppActive();
  const isSeen = useIsFocused() && isActive;
  // A gallery has its newest clip anywhere.
  const newest = messages.reduce((highest, { id }) => Math.max(highest, id), 0);
  useEffect(() => {
    if (!isSeen || newest <= 0) return;
    // The mark of the next message takes its place.
    sendInOrder(`space-read:${roomId}`, () => markRead({ roomId, root }, newest)).catch(ignore);
  }, [roomId, root, isSeen, newest]);
}

const newestOf = (messages: readonly SpaceMessage[]): SpaceMessage | undefined =>
  messages.reduce<SpaceMessage | undefined>((last, one) => (one.id > (last?.id ?? 0) ? one : last), undefined);

/** Reads out what others write while the room is in front. */
export function useReadOut(messages: readonly SpaceMessage[]): void {
  const isFocused = useIsFocused();
  const newest = newestOf(messages);
  const known = useRef(newest?.id ?? 0);
  useEffect(() => {
    if (!newest || newest.id <= known.current) return;
    known.current = newest.id;
    const { mine, bot, user } = newest;
    if (mine || !isFocused || AppState.currentState !== 'active') return;
    AccessibilityInfo.announceForAccessibility([bot ?? user?.name, wordsOf(newest)].filter(Boolean).join(': '));
  }, [newest, isFocused]);
}
