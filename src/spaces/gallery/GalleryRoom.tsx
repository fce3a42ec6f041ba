/*
 * Draws a gallery room: a two-column grid of clips beneath a header, a contest banner and sort
 * tabs, with an upload button below and a full-screen player on top. GalleryRoom holds the chosen
 * sort and the clip being played; the sort selects the query whose answer fills the header, the
 * banner and the grid. The smaller components get that view and the room's colours as props and
 * report presses back through callbacks. A finished upload comes back the same way, through
 * onPosted, and makes the room load again.
 */
import { useQuery } from '@tanstack/react-query';
import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { RoomSort, RoomView, SpaceMessage } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { List } from '@/platform/list';
import { type PickedMedia, pickMedia } from '@/platform/pickers';
import { safeBack } from '@/services/backNavigation';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { useNow } from '@/services/useNow';
import { Brush, ChevronLeft, Image as Photo, Trophy } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout } from '@/ui/theme';
import { ErrorBanner, haptic, IconButton, Skeleton } from '@/ui/uiKit';
import { RoomBackdrop } from '../core/RoomBackdrop';
import { type RoomTheme, roomTheme } from '../core/roomTheme';
import { LINE, MONO } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { countdown, num } from '../core/spaceRules';
import { vote } from '../room/messageChanges';
import { fetchRoom, keyOf, refetchRoom } from '../room/roomData';
import { ClipTile } from './ClipTile';
import { allVotes, rankOf, VIDEO_SECONDS, videoProblem } from './clipRules';
import { postClip } from './postClip';
import { VideoViewer } from './VideoViewer';

/**
 * The tabs appear in this order. The first value of a pair goes into the query, the second is what
 * the user reads.
 */
const SORTS: readonly (readonly [RoomSort, string])[] = [
  ['top', 'En çok oy'],
  ['new', 'Yeni'],
  ['mine', 'Benimkiler'],
];

/**
 * A clip is keyed by its id and not by its position, because another sort puts the same clip
 * elsewhere in the grid.
 */
const clipKey = ({ id }: SpaceMessage): string => String(id);

interface GalleryRoomProps {
  roomId: number;
  /** What the room's screen has fetched already: the best clips first. */
  initial: RoomView;
  /** Opens the menu of a clip. */
  onLongPress: (clip: SpaceMessage) => void;
}

/** Photos and clips that compete for votes. */
export function GalleryRoom({ roomId, initial, onLongPress }: GalleryRoomProps) {
  const { bottom } = useSafeAreaInsets();
  const [sort, setSort] = useState<RoomSort>('top');
  // The clip whose video is open. Null closes the viewer, so setting this is all that opening and
  // closing takes.
  const [playing, setPlaying] = useState<SpaceMessage | null>(null);
  // One object serves the query key, the fetch and the vote, so all three speak of the same list
  // when the sort changes.
  const place = { roomId, root: null, sort };
  // The initial view may seed only the 'top' query, since it holds the best clips first. Given to
  // 'new' or 'mine', it would pass for their answer and show clips in the wrong order or from
  // other people.
  const answer = useQuery({
    queryKey: keyOf(place),
    queryFn: () => fetchRoom(place),
    initialData: sort === 'top' ? initial : undefined,
  });
  // A sort chosen for the first time has no data yet. The initial view stands in until the answer
  // comes, so the room's name, colours and rights can be drawn without a gap.
  const view = answer.data ?? initial;
  const { room, messages: clips } = view;
  const t = roomTheme(room.color);

  const onVote = (clip: SpaceMessage) => void vote(place, clip, null);
  // Invalidates the list before switching to it: a cached answer can be shown at once, but it
  // counts as stale and is due for a fetch. Pressing the tab that is already chosen leaves the
  // sort as it is and just reloads the list on screen.
  const order = (by: RoomSort) => {
    // What the phone holds may lack the newest clips.
    void queryClient.invalidateQueries({ queryKey: keyOf({ ...place, sort: by }) });
    setSort(by);
  };

  // A rank is worked out only under 'top', where the index is a clip's place by votes; under 'new'
  // or 'mine' it would crown the wrong tiles. The empty text waits until fetching ends, so it
  // doesn't appear ahead of clips that are still on their way. TapShield is keyed by the playing
  // clip, which mounts a new one whenever a video opens or closes.
  return (
    <View style={[layout.fill, { backgroundColor: t.bg }]}>
      <RoomBackdrop pattern={room.pattern} theme={t} />
      <GalleryHeader view={view} t={t} />
      <List
        data={clips}
        numColumns={2}
        keyExtractor={clipKey}
        renderItem={({ item: clip, index }) => (
          <ClipTile
            key={clip.id}
            clip={clip}
            index={index}
            rank={sort === 'top' ? rankOf(index, clip) : null}
            t={t}
            onPlay={setPlaying}
            onVote={onVote}
            onLongPress={onLongPress}
          />
        )}
        contentContainerStyle={styles.content}
        ListHeaderComponent={
          <View style={styles.top}>
            <Contest view={view} t={t} />
            <Orders chosen={sort} t={t} onChoose={order} />
            {answer.isError ? (
              <ErrorBanner text={errorMessage(answer.error)} onRetry={() => void answer.refetch()} />
            ) : null}
            {!answer.data && answer.isFetching ? <Skeleton width="100%" height={238} radius={16} /> : null}
            {clips.length === 0 && !answer.isFetching ? (
              <Text style={[styles.empty, { color: t.muted }]}>
                {sort === 'mine'
                  ? 'Henüz paylaşımın yok.'
                  : room.can_post
                    ? 'İlk fotoğrafı sen paylaş.'
                    : 'Henüz paylaşım yok.'}
              </Text>
            ) : null}
          </View>
        }
      />
      {room.can_post ? (
        <View style={[styles.foot, { paddingBottom: bottom + 10 }]}>
          <UploadButton roomId={roomId} t={t} onPosted={() => refetchRoom(roomId)} />
        </View>
      ) : null}
      <VideoViewer m={playing} onClose={() => setPlaying(null)} />
      {/* The header's buttons lie beneath the one that closes a video. */}
      <TapShield key={playing?.id ?? 'none'} />
    </View>
  );
}

interface OrdersProps {
  chosen: RoomSort;
  t: RoomTheme;
  onChoose: (sort: RoomSort) => void;
}

/**
 * Keeps no state of its own: the chosen sort comes from GalleryRoom. A press on the chosen tab is
 * passed on too, and there it means a reload.
 */
function Orders({ chosen, t, onChoose }: OrdersProps) {
  return (
    <View role="tablist" aria-label="Sıralama" style={styles.sorts}>
      {SORTS.map(([sort, label]) => {
        // The chosen tab has the light fill, so its label turns near-black to stay readable.
        const isChosen = sort === chosen;
        return (
          <Pressable
            key={sort}
            onPress={() => onChoose(sort)}
            role="tab"
            aria-selected={isChosen}
            hitSlop={4}
            style={[styles.sort, { backgroundColor: isChosen ? t.light : t.card }]}
          >
            <Text style={[styles.sortText, { color: isChosen ? '#0a0a0c' : t.text }]}>{label}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Both parts take the whole view, because the header needs the messages beside the room and the
 * banner needs the room's widgets.
 */
interface PartProps {
  view: RoomView;
  t: RoomTheme;
}

/**
 * Both numbers are counted from the messages of the view on show, so they change with the sort.
 * Three clips with 3, 0 and 5 votes read as 3 posts and 8 votes.
 */
function GalleryHeader({ view: { room, messages }, t }: PartProps) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top + 6 }]}>
      <IconButton label="Geri" tint="rgba(0,0,0,0.3)" onPress={safeBack}>
        <ChevronLeft size={24} color={colors.text} />
      </IconButton>
      <View style={layout.fill}>
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {room.name}
        </Text>
        <Text numberOfLines={1} style={[styles.below, { color: t.muted }]}>
          <Text style={styles.number}>{num(messages.length)}</Text> paylaşım ·{' '}
          <Text style={styles.number}>{num(allVotes(messages))}</Text> oy
        </Text>
      </View>
      {room.can_manage ? (
        <IconButton
          label="Odayı şekillendir"
          tint="rgba(0,0,0,0.3)"
          onPress={() => router.push(SpaceRoutes.shapeRoom(room.id) as Href)}
        >
          <Brush size={19} color={t.pale} />
        </IconButton>
      ) : null}
    </View>
  );
}

/** Until when votes count. */
function Contest({ view, t }: PartProps) {
  // The first countdown widget counts and later ones are ignored. A room without one leaves this
  // undefined, which the optional reads below allow for.
  const timer = view.room.widgets.find((widget) => widget.type === 'countdown');
  // The hook has to run before the early return, as React needs the same hooks on each render. A
  // null countdown becomes an empty string, and that hides the banner.
  const left = useNow((now) => countdown(timer?.at, now) ?? '');
  if (!left) return null;
  return (
    <View style={[styles.contest, { backgroundColor: t.soft }]}>
      <Trophy size={20} color={t.light} />
      <View style={layout.fill}>
        <Text style={[styles.contestTitle, { color: t.pale }]}>{timer?.title || 'Yarışma'}</Text>
        <Text style={[styles.below, { color: t.muted }]}>
          En çok oy alan kazanır · <Text style={styles.number}>{left}</Text> kaldı
        </Text>
      </View>
    </View>
  );
}

/**
 * A press runs choose, which picks and checks a file, and post.run then hands it to postClip.
 * Errors from picking reach orToast in onPress; errors from sending are handled by the change
 * itself.
 */
function UploadButton({ roomId, t, onPosted }: { roomId: number; t: RoomTheme; onPosted: () => void }) {
  // The uploaded share from 0 to 1. postClip reports it for videos only, so a photo stays at 0 and
  // shows the title without a percentage.
  const [progress, setProgress] = useState(0);
  // An upload goes on when the room is left, and shows again when it is opened anew.
  const post = useSoleChange(`clip for ${roomId}`, {
    send: (media: PickedMedia) => postClip(roomId, media, setProgress),
    // The refetch brings the new clip into the grid; nothing is added to the list by hand.
    done() {
      haptic.success();
      onPosted();
    },
    failed: haptic.error,
    failure: 'Yüklenemedi',
  });

  async function choose() {
    // The limit is asked of the picker first and checked again below, with a second to spare for a
    // cut that comes out slightly long.
    const media = await pickMedia({ quality: 0.9, maxSeconds: VIDEO_SECONDS });
    if (!media) return;
    // For a photo this is false, so no limit on length or size applies here. A video of 61,001 ms
    // gives the pair of title and text that the toast is spread from.
    const problem = media.isVideo && videoProblem(media);
    if (problem) {
      toast.info(...problem);
      return;
    }
    // Without the reset, a second upload would begin with the last percentage of the one before.
    setProgress(0);
    post.run(media);
  }

  // A share of 0.426 reads as %43. The button shows this title only while the post is busy.
  const title = progress > 0 ? `Yükleniyor · %${Math.round(100 * progress)}` : 'Yükleniyor…';
  return (
    <Pressable
      onPress={() => void orToast('Yüklenemedi', choose())}
      disabled={post.busy}
      role="button"
      style={({ pressed }) => [
        styles.upload,
        { backgroundColor: t.main, opacity: post.busy ? 0.6 : pressed ? 0.85 : 1 },
      ]}
    >
      <Photo size={18} color={t.onMain} />
      <Text style={[styles.uploadText, { color: t.onMain }]}>{post.busy ? title : 'Fotoğraf ya da video yükle'}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  header: { ...layout.row, gap: 8, paddingHorizontal: 10, paddingBottom: 9 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: colors.text },
  below: { fontSize: 12.5, lineHeight: 17 },
  number: { fontFamily: MONO },
  content: { paddingHorizontal: 14, paddingBottom: 2 },
  top: { gap: 12, paddingVertical: 14 },
  contest: { ...layout.row, gap: 12, padding: 12, borderRadius: 14 },
  contestTitle: { fontSize: 14.5, lineHeight: 19, fontWeight: '700' },
  sorts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  sort: { minHeight: 36, justifyContent: 'center', paddingHorizontal: 14, borderRadius: 18 },
  sortText: { fontSize: 13, fontWeight: '600' },
  empty: { paddingVertical: 40, fontSize: 14, textAlign: 'center' },
  foot: { paddingHorizontal: 14, paddingTop: 10, borderTopWidth: 1, borderTopColor: LINE },
  upload: { ...layout.row, minHeight: 50, justifyContent: 'center', gap: 9, paddingHorizontal: 16, borderRadius: 14 },
  uploadText: { flexShrink: 1, fontSize: 14.5, fontWeight: '700' },
});
