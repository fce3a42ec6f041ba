import { useEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import type { ListRef } from '@/platform/list';

/** Within this fraction of the visible height from the end, the list follows new messages. */
const FOLLOW_WITHIN = 0.25;

/** At its end, the list stays there when rows are added, removed or resized. */
const STAY_ON = { dataChange: true, itemLayout: true, footerLayout: true };

/** How long the list measures rows out of sight once the first ones show. Going to its end slowly would be seen then. */
const MEASURES_MS = 500;

/** How long a row may take to show its true height after it was scrolled to. */
const ARRIVES_WITHIN_MS = 1000;

interface ListEnd {
  /** Key of the newest message. */
  newest: string | number | undefined;
  /** The newest message of all is in the list. */
  reachesEnd?: boolean;
  startsThere?: boolean;
  /** Fraction of the visible height. */
  followWithin?: number;
  /** Called at every scroll event, with what lies below the visible part. */
  onDistance?(distance: number): void;
}

/** For a list of messages, which opens at its end and follows it while its reader is there. */
export function useListEnd({
  newest,
  reachesEnd = true,
  startsThere = true,
  followWithin = FOLLOW_WITHIN,
  onDistance,
}: ListEnd) {
  const list = useRef<ListRef>(null);
  const [isReady, setReady] = useState(false);
  const [isMeasured, setMeasured] = useState(false);
  useEffect(() => {
    if (!isReady) return;
    const timer = setTimeout(() => setMeasured(true), MEASURES_MS);
    return () => clearTimeout(timer);
  }, [isReady]);

  const leftAt = useRef(0);
  const goOn = () => void list.current?.scrollToEnd({ animated: true });
  const toEnd = () => {
    leftAt.current = Date.now();
    goOn();
  };

  /** By the last scroll event. */
  const isNear = useRef(startsThere);
  const last = useRef({ height: 0, y: 0 });
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
    const distance = contentSize.height - (contentOffset.y + layoutMeasurement.height);
    onDistance?.(distance);
    isNear.current = distance < followWithin * layoutMeasurement.height;
    const shrunk = last.current.height - contentSize.height;
    // Further up than the rows themselves have moved: a finger wants to go elsewhere.
    if (last.current.y - contentOffset.y > Math.max(0, shrunk) + 1) leftAt.current = 0;
    last.current = { height: contentSize.height, y: contentOffset.y };
    // In a browser, a new row that turns out lower than expected ends the way to it.
    if (shrunk > 0 && distance > 1 && Date.now() - leftAt.current < ARRIVES_WITHIN_MS) requestAnimationFrame(goOn);
  };
  // Near the end, only a new message scrolls down. Other changes would pull against a finger that starts to scroll.
  const seen = useRef(newest);
  useEffect(() => {
    if (seen.current === newest) return;
    seen.current = newest;
    if (!reachesEnd || !isNear.current) return;
    if (list.current?.getState().isFollowingEnd) leftAt.current = Date.now();
    else toEnd();
  }, [newest, reachesEnd]);
  // Not animated, because that would lag behind an opening keyboard.
  const onLayout = () => {
    if (list.current?.getState().isFollowingEnd) void list.current.scrollToEnd({ animated: false });
  };

  return {
    list,
    toEnd,
    /** The first rows show. */
    isReady,
    /** The rows out of sight have their heights, too. */
    isMeasured,
    props: {
      initialScrollAtEnd: startsThere,
      alignItemsAtEnd: true,
      maintainVisibleContentPosition: true,
      maintainScrollAtEnd: reachesEnd && { animated: isMeasured, on: STAY_ON },
      maintainScrollAtEndThreshold: 0,
      onReady: () => setReady(true),
      onScroll,
      onLayout,
    },
  };
}
