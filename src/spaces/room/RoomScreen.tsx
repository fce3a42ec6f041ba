/*
 * Loads a room or a thread, keeps it fresh while it is open and hands the result to the gallery or
 * the chat. The route's parameters become a place, which decides both the component key and the
 * query key. `Place` owns the query and asks again on a timer and when the screen comes to the
 * front; `Opened` is mounted once there is data, so its hooks can count on it. When `Opened` goes
 * away, the lists that count unread messages are invalidated.
 */
import { useQuery } from '@tanstack/react-query';
import { useIsFocused, useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorMessage } from '@/api/errors';
import type { RoomView } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { Header, LoadFailure, Skeleton } from '@/ui/uiKit';
import { BG } from '../core/spaceKit';
import { SK } from '../core/spaceRules';
import { GalleryRoom } from '../gallery/GalleryRoom';
import { ChatRoom } from './ChatRoom';
import { fetchRoom, keyOf, type RoomPlace } from './roomData';
import { useRoomMenu } from './useRoomMenu';
import { useEvery, useReadMark, useReadOut } from './useRoomNews';

/** Who talks and what is watched changes faster than the rest. */
const LIVE_MS = 12_000;
/**
 * Also the pace before the first answer, since without data nothing counts as live.
 */
const CALM_MS = 60_000;

/** A room of a space, or with `konu` the thread below one of its messages. */
export default function RoomScreen() {
  // A missing or unreadable `id` becomes 0 or NaN, and neither passes the `roomId > 0` checks
  // below. A missing `konu` gives NaN, which `|| null` turns into "no thread".
  const { id = '', konu } = useLocalSearchParams<{ id: string; konu?: string }>();
  // The key resets the state for another room.
  return <Place key={`${id}/${konu}`} roomId={Number(id)} root={Number(konu) || null} />;
}

function Place(place: RoomPlace) {
  const { roomId } = place;
  const { data, isError, error, refetch } = useQuery({
    queryKey: keyOf(place),
    queryFn: () => fetchRoom(place),
    enabled: roomId > 0,
    staleTime: 0,
    refetchOnWindowFocus: 'always',
  });
  const isLive = data?.room.format === 'voice' || Boolean(data?.watch);
  // `enabled` does not hold back a direct `refetch`, so the id is checked again. `cancelRefetch:
  // false` joins a request that is already running instead of starting it over, which matters on
  // opening, when the query and the focus effect both ask.
  const look = () => roomId > 0 && refetch({ cancelRefetch: false });
  useEvery(isLive ? LIVE_MS : CALM_MS, look);
  // Somebody may come back from the call or the film that this room still shows.
  const isInFront = useIsFocused();
  // Lets the effect call the newest `look` while depending on focus alone; otherwise it would
  // refetch after each render.
  const lookAgain = useEffectEvent(look);
  useEffect(() => {
    if (isInFront) void lookAgain();
  }, [isInFront]);

  // Once there is data, a later failure does not take the room off the screen: the error is passed
  // along with it. The full-page failure is for a first load.
  if (data) return <Opened place={place} v={data} isError={isError} error={error} refetch={() => void refetch()} />;
  return (
    <View style={styles.screen}>
      <Header />
      {isError ? (
        <LoadFailure title="Oda açılamadı" text={errorMessage(error)} onRetry={() => void refetch()} />
      ) : (
        <View role="status" accessibilityLiveRegion="polite" aria-label="Oda açılıyor" style={styles.loading}>
          <Skeleton width="100%" height={132} radius={18} />
          <Skeleton width="70%" height={40} />
          <Skeleton width="85%" height={40} />
        </View>
      )}
    </View>
  );
}

interface OpenedProps {
  place: RoomPlace;
  v: RoomView;
  isError: boolean;
  error: unknown;
  refetch: () => void;
}

function Opened({ place, v, isError, error, refetch }: OpenedProps) {
  const { roomId, root } = place;
  const { room, space, messages } = v;
  const { reactions, can_manage } = room;
  const openMenu = useRoomMenu(place, space.id, { reactions, can_manage, inThread: root !== null });
  useReadMark(place, messages);
  useReadOut(messages);
  const leave = useEffectEvent(() => {
    // They count what is new in this room.
    for (const queryKey of [SK.rooms(space.id), SK.home(space.id)]) void queryClient.invalidateQueries({ queryKey });
    // Its key begins all the others.
    void queryClient.invalidateQueries({ queryKey: SK.list, exact: true });
  });
  // The empty list makes this run on unmount and not on each new answer, while `leave` still reads
  // the latest `space.id`.
  useEffect(() => () => leave(), []);
  // A thread inside a gallery room has a root, so it goes on to the chat below.
  if (room.format === 'gallery' && root === null) {
    return <GalleryRoom roomId={roomId} initial={v} onLongPress={openMenu} />;
  }
  return (
    <ChatRoom
      rid={roomId}
      parent={root}
      v={v}
      refetch={refetch}
      onLongPress={openMenu}
      isError={isError}
      error={error}
    />
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  loading: { gap: 14, padding: 14 },
});
