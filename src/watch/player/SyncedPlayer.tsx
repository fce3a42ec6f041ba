import { Image } from 'expo-image';
import { type ReactNode, useEffect, useImperativeHandle, useState, useSyncExternalStore } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Play, TriangleAlert, VolumeX, WifiOff } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { attachPlayer } from '../core/watchPresence';
import { useWatch } from '../core/watchStore';
import { FilmPlayer } from '../sources/FilmPlayer';
import { Follower, type FollowerView, type PlayerInfo } from './follower';
import { useTalksElsewhere } from './useTalksElsewhere';

export type { PlayerInfo } from './follower';

export interface SyncedPlayerHandle {
  /** The second of the film that the viewer sees. */
  time(): number;
  /** Seconds, 0 while unknown. */
  duration(): number;
  /** The film has played to its end. */
  isOver(): boolean;
  /** What a tap on the blocked player does. */
  unblock(): void;
}

interface SyncedPlayerProps {
  ref?: React.Ref<SyncedPlayerHandle>;
  /** The conversation's id, or minus the id of a space room. */
  conv: number;
  heartbeatSeconds?: number;
  driftSeek?: number;
  driftNudge?: number;
  onInfo?: (info: PlayerInfo) => void;
  onPress?: () => void;
  /** The form of the mini player. */
  compact?: boolean;
  /** Whether a web site takes the touches itself, as it does unless the controls lie over the film. */
  interactive?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Drawn over the film. */
  children?: ReactNode;
}

/** Plays on this phone what everybody watches. Needs a `key` with conversation and session: each has its own. */
export function SyncedPlayer({
  ref,
  conv,
  heartbeatSeconds,
  driftSeek,
  driftNudge,
  onInfo,
  onPress,
  compact = false,
  interactive = true,
  style,
  children,
}: SyncedPlayerProps) {
  const [follower] = useState(() => new Follower(conv));
  const view = useSyncExternalStore(follower.subscribe, () => follower.view);
  useImperativeHandle(ref, () => follower, [follower]);
  useEffect(() => follower.setOptions({ driftSeek, driftNudge, onInfo }), [follower, driftSeek, driftNudge, onInfo]);
  useEffect(() => follower.follow(), [follower]);
  const isQuiet = useTalksElsewhere(conv);
  useEffect(() => follower.setQuiet(isQuiet), [follower, isQuiet]);
  useEffect(() => attachPlayer(conv, heartbeatSeconds), [conv, heartbeatSeconds]);

  const { source, ready, error, countdown, waitsForLine } = view;
  const isSite = source?.provider === 'web';
  const touches = <Pressable accessible={false} focusable={false} onPress={onPress} style={StyleSheet.absoluteFill} />;
  return (
    <View style={[styles.box, style]}>
      {source && (
        <>
          <FilmPlayer
            key={source.edition}
            ref={follower.setPlayer}
            source={source}
            events={follower}
            compact={compact}
            siteCover={!interactive && touches}
          />
          {!ready && !error && !isSite && !waitsForLine && <LoadingCover conv={conv} />}
          {(!isSite || compact) && touches}
          {countdown ? <Countdown seconds={countdown} compact={compact} /> : null}
          <Notice view={view} compact={compact} interactive={interactive} onUnblock={follower.unblock} />
          {children}
        </>
      )}
    </View>
  );
}

function LoadingCover({ conv }: { conv: number }) {
  const thumb = useWatch(({ convs }) => convs[conv]?.session?.thumb);
  return (
    <View style={[styles.cover, styles.untouchable]}>
      {thumb && (
        <Image accessibilityLabel="" source={{ uri: thumb }} contentFit="cover" style={StyleSheet.absoluteFill} />
      )}
      <View style={[styles.cover, { backgroundColor: alpha(colors.black, 0.45) }]}>
        <Wheel color={colors.white} />
      </View>
    </View>
  );
}

const Countdown = ({ seconds, compact }: { seconds: number; compact: boolean }) => (
  <View
    accessibilityLiveRegion="assertive"
    style={[styles.cover, styles.untouchable, { backgroundColor: alpha(colors.black, 0.55) }]}
  >
    <Text allowFontScaling={false} style={[styles.digits, compact && styles.smallDigits]}>
      {seconds}
    </Text>
    {!compact && <Text style={styles.text}>Birlikte başlıyor</Text>}
  </View>
);

interface NoticeProps {
  view: FollowerView;
  compact: boolean;
  interactive: boolean;
  onUnblock: () => void;
}

/** What keeps the viewer from seeing or hearing the film. */
function Notice({ view: { error, blocked, silenced, waitsForLine }, compact, interactive, onUnblock }: NoticeProps) {
  const size = compact ? 20 : 28;
  if (waitsForLine) {
    return (
      <View accessibilityLiveRegion="polite" style={[styles.cover, styles.untouchable, styles.notice]}>
        <WifiOff size={size} color={colors.white} />
        <Text maxFontSizeMultiplier={compact ? 1 : 1.5} style={[styles.text, compact && styles.smallText]}>
          {compact ? 'Bağlantı bekleniyor' : 'Bağlantı bekleniyor. Gelince video kendiliğinden sürer.'}
        </Text>
      </View>
    );
  }
  if (error) {
    return (
      <View accessibilityLiveRegion="polite" style={[styles.cover, styles.untouchable, styles.notice]}>
        <TriangleAlert size={size} color={colors.warningText} />
        <Text
          numberOfLines={compact ? 2 : 3}
          maxFontSizeMultiplier={compact ? 1 : 1.5}
          style={[styles.text, compact && styles.smallText]}
        >
          {error}
        </Text>
      </View>
    );
  }
  if (blocked) {
    return (
      <PlainButton
        onPress={onUnblock}
        aria-label="Oynatmak için dokunun"
        style={[styles.cover, { backgroundColor: alpha(colors.black, 0.55) }]}
      >
        <View style={[styles.play, compact && styles.smallPlay]}>
          <Play size={compact ? 18 : 28} color={colors.white} fill={colors.white} />
        </View>
        {!compact && <Text style={styles.text}>Oynatmak için dokunun</Text>}
      </PlainButton>
    );
  }
  if (!silenced) return null;
  return (
    <PlainButton
      onPress={onUnblock}
      aria-label="Ses kapalı, açmak için dokunun"
      hitSlop={10}
      style={[styles.silenced, !interactive && styles.belowControls]}
    >
      <VolumeX size={16} color={colors.white} />
      {!compact && <Text style={styles.smallText}>Ses kapalı · Açmak için dokunun</Text>}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  box: { backgroundColor: colors.black, overflow: 'hidden' },
  cover: { ...StyleSheet.absoluteFill, ...layout.centred, gap: 8 },
  untouchable: { pointerEvents: 'none' },
  notice: { padding: 12, backgroundColor: alpha(colors.black, 0.82) },
  text: { ...type.bodyStrong, color: colors.white, textAlign: 'center' },
  smallText: { ...type.caption, color: colors.white, textAlign: 'center' },
  digits: { fontSize: 72, lineHeight: 80, fontWeight: '900', color: colors.white },
  smallDigits: { fontSize: 34, lineHeight: 40 },
  play: {
    ...layout.centred,
    width: 60,
    height: 60,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.white, 0.2),
  },
  smallPlay: { width: 40, height: 40 },
  silenced: {
    ...layout.row,
    position: 'absolute',
    top: 8,
    left: 8,
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.black, 0.7),
  },
  belowControls: { top: '25%' },
});
