import { Image } from 'expo-image';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { SpaceMessage } from '@/api/records/spaces';
import { useSingleTap } from '@/ui/doubleTap';
import { Heart, Play } from '@/ui/icons';
import { useRemoteImage } from '@/ui/remoteImage';
import { colors, layout } from '@/ui/theme';
import { haptic, IconButton, PlainButton } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';
import { clipTime } from '../core/spaceRules';
import { wordsOf } from '../room/messageTexts';

const HOLD_MS = 300;

interface ClipTileProps {
  clip: SpaceMessage;
  /** Its place in the grid of two columns. */
  index: number;
  /** 1 or 2 for the leading clips. */
  rank: number | null;
  t: RoomTheme;
  onPlay: (clip: SpaceMessage) => void;
  onVote: (clip: SpaceMessage) => void;
  onLongPress: (clip: SpaceMessage) => void;
}

/** A photo or video of a gallery, with its votes. */
export function ClipTile({ clip, index, rank, t, onPlay, onVote, onLongPress }: ClipTileProps) {
  const { body, user, votes_count: votes, voted, media, video } = clip;
  const picture = useRemoteImage(media?.feed);
  const vote = useSingleTap(() => {
    haptic.select();
    onVote(clip);
  });
  const label = [body || 'Fotoğraf', user?.name, `${votes} oy`].filter(Boolean).join(', ');
  return (
    <View style={[styles.tile, index % 2 === 1 && styles.right, { backgroundColor: t.card }]}>
      <Pressable
        delayLongPress={HOLD_MS}
        onLongPress={() => onLongPress(clip)}
        role="img"
        aria-label={label}
        style={[styles.picture, { backgroundColor: media?.color || rgba(t.main, 0.2) }]}
      >
        {picture.source ? (
          <Image
            source={picture.source}
            onError={picture.onError}
            contentFit="cover"
            transition={120}
            style={StyleSheet.absoluteFill}
          />
        ) : null}
      </Pressable>
      {rank ? (
        <Text
          allowFontScaling={false}
          style={[styles.rank, rank === 1 ? { backgroundColor: t.light, color: '#0a0a0c' } : styles.second]}
        >
          {rank}
        </Text>
      ) : null}
      {video ? (
        <>
          <IconButton
            label={`Videoyu oynat, ${clipTime(video.duration_ms)}`}
            size={48}
            tint="rgba(0,0,0,0.55)"
            onPress={() => onPlay(clip)}
            style={styles.play}
          >
            <Play size={20} color={colors.white} fill={colors.white} />
          </IconButton>
          <Text allowFontScaling={false} style={styles.length}>
            {clipTime(video.duration_ms)}
          </Text>
        </>
      ) : null}
      <View style={styles.foot}>
        <View style={layout.fill}>
          <Text numberOfLines={1} style={[styles.caption, { color: t.text }]}>
            {wordsOf(clip)}
          </Text>
          <Text numberOfLines={1} style={[styles.name, { color: t.muted }]}>
            {user?.name}
          </Text>
        </View>
        <PlainButton
          onPress={vote}
          aria-label={`${voted ? 'Oy verdin' : 'Oy ver'}, ${votes} oy`}
          hitSlop={8}
          style={[styles.vote, { backgroundColor: t.soft }]}
          fade={0.7}
        >
          <Heart size={14} color={t.light} fill={voted ? t.light : 'none'} />
          <Text maxFontSizeMultiplier={1.3} style={[styles.votes, { color: t.pale }]}>
            {votes}
          </Text>
        </PlainButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Of its column.
  tile: { width: '97%', minHeight: 238, marginBottom: 12, borderRadius: 16, overflow: 'hidden' },
  right: { alignSelf: 'flex-end' },
  picture: { height: 180 },
  rank: {
    position: 'absolute',
    top: 8,
    left: 8,
    minWidth: 24,
    borderRadius: 12,
    overflow: 'hidden',
    textAlign: 'center',
    fontFamily: MONO,
    fontSize: 13,
    lineHeight: 24,
    fontWeight: '700',
  },
  second: { backgroundColor: 'rgba(255,255,255,0.28)', color: colors.white },
  play: { position: 'absolute', top: 66, alignSelf: 'center' },
  length: {
    position: 'absolute',
    top: 154,
    right: 8,
    paddingHorizontal: 6,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: 'rgba(0,0,0,0.6)',
    fontFamily: MONO,
    fontSize: 11,
    lineHeight: 18,
    color: colors.white,
  },
  foot: { ...layout.row, flex: 1, gap: 6, paddingHorizontal: 10, paddingVertical: 8 },
  caption: { fontSize: 13, lineHeight: 18, fontWeight: '600' },
  name: { fontSize: 11.5, lineHeight: 16 },
  vote: {
    ...layout.row,
    minHeight: 34,
    gap: 4,
    paddingHorizontal: 9,
    borderRadius: 17,
  },
  votes: { fontFamily: MONO, fontSize: 12.5, fontWeight: '600' },
});
