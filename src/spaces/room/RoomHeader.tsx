import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import { trLower } from '@/api/formatters';
import type { RoomView, SpaceMessage } from '@/api/records/spaces';
import { safeBack } from '@/services/backNavigation';
import { useNow } from '@/services/useNow';
import { actionSheet } from '@/ui/actionSheets';
import { Brush, ChevronLeft, MessagesSquare, Tv } from '@/ui/icons';
import { useRemoteImage } from '@/ui/remoteImage';
import { colors, layout } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { countdown, formatLabel } from '../core/spaceRules';
import { openThread } from './useRoomMenu';
import { openWatch } from './WatchStrip';

const HEIGHT = 132;
const RIDGE = 'M0 100 L60 70 L110 90 L170 50 L240 80 L300 40 L390 70 V132 H0z';
/** Behind the buttons, because a cover may be bright. */
const SHADE = ['rgba(0,0,0,0.6)', 'rgba(0,0,0,0)'] as const;
const THREADS_LISTED = 8;
const TITLE_MAX = 40;
/** The letters may grow as long as all buttons find room. */
const LARGEST = 1.3;

interface HeaderProps {
  v: RoomView;
  t: RoomTheme;
}

function BackButton() {
  return (
    <IconButton label="Geri" tint="rgba(0,0,0,0.3)" onPress={safeBack}>
      <ChevronLeft size={24} color={colors.text} />
    </IconButton>
  );
}

/** One line with the way back: above a thread, and where the keyboard leaves no room for more. */
export function RoomBar({ v, t, children }: HeaderProps & { children: ReactNode }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingTop: top + 6, borderBottomColor: rgba(t.main, 0.2) }]}>
      <LinearGradient colors={[rgba(t.main, 0.25), rgba(t.main, 0)]} style={StyleSheet.absoluteFill} />
      <BackButton />
      <View style={layout.fill}>
        <Text role="heading" numberOfLines={1} style={styles.barTitle}>
          {v.room.name}
        </Text>
        {children}
      </View>
    </View>
  );
}

/** How many have answered in a thread. */
export function ReplyCount({ v, t }: HeaderProps) {
  return (
    <Text numberOfLines={1} style={[styles.below, { color: t.muted }]}>
      Alt konu · <Text style={styles.number}>{v.messages.length}</Text> cevap
    </Text>
  );
}

/** What the room is, until when, and how many are there. */
export function RoomFacts({ v: { room, here_count }, t }: HeaderProps) {
  const timer = room.widgets.find((widget) => widget.type === 'countdown');
  const left = useNow((now) => countdown(timer?.at, now) ?? '');
  return (
    <Text numberOfLines={1} style={[styles.below, { color: t.muted }]}>
      {formatLabel(room.format)}
      {left ? ` · ${trLower(timer?.title ?? '')} ` : ''}
      <Text style={styles.number}>{left}</Text>
      {' · '}
      <Text style={styles.number}>{here_count}</Text> kişi burada
    </Text>
  );
}

function showThreads(threads: readonly SpaceMessage[]): void {
  actionSheet.show({
    title: 'Alt konular',
    options: threads
      .slice(-THREADS_LISTED)
      .reverse()
      .map((message) => ({
        label: `${[...(message.body ?? '')].slice(0, TITLE_MAX).join('')} · ${message.replies_count} cevap`,
        onPress: () => openThread(message),
      })),
  });
}

export function RoomHeader({ v, t }: HeaderProps) {
  const { room, messages, watch } = v;
  const { top } = useSafeAreaInsets();
  const cover = useRemoteImage(room.cover);
  const threads = messages.filter(({ replies_count }) => replies_count > 0);
  return (
    <View style={[styles.header, { minHeight: HEIGHT + top, paddingTop: top + 6 }]}>
      <LinearGradient
        colors={[t.deep, t.bg]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      {cover.source ? (
        <>
          <Image
            source={cover.source}
            onError={cover.onError}
            contentFit="cover"
            transition={200}
            style={StyleSheet.absoluteFill}
          />
          <LinearGradient colors={SHADE} locations={[0.3, 0.8]} style={StyleSheet.absoluteFill} />
        </>
      ) : null}
      <View style={styles.ridge}>
        <Svg width="100%" height={HEIGHT} viewBox="0 0 390 132" preserveAspectRatio="none">
          <Path d={RIDGE} fill={t.main} fillOpacity={0.12} />
        </Svg>
      </View>
      <LinearGradient colors={[rgba(t.bg, 0), t.bg]} locations={[0.3, 0.9]} style={StyleSheet.absoluteFill} />

      <View style={styles.buttons}>
        <BackButton />
        <View style={layout.fill} />
        <IconButton
          label={watch ? 'Birlikte izlemeye katıl' : 'Birlikte izle'}
          tint="rgba(0,0,0,0.3)"
          onPress={() => openWatch(room.id, room.name, watch !== null)}
        >
          <Tv size={19} color={t.pale} />
          {watch ? <View style={styles.dot} /> : null}
        </IconButton>
        {threads.length > 0 && (
          <IconButton
            label={`Alt konular, ${threads.length}`}
            tint="rgba(0,0,0,0.3)"
            onPress={() => showThreads(threads)}
          >
            <MessagesSquare size={19} color={t.pale} />
            <Text allowFontScaling={false} style={[styles.badge, { backgroundColor: t.main, color: t.onMain }]}>
              {threads.length}
            </Text>
          </IconButton>
        )}
        {room.can_manage && (
          <PlainButton
            onPress={() => router.push(SpaceRoutes.shapeRoom(room.id) as Href)}
            aria-label="Odayı şekillendir"
            hitSlop={6}
            style={styles.shape}
            fade={0.8}
          >
            <Brush size={15} color={t.pale} />
            <Text maxFontSizeMultiplier={LARGEST} style={[styles.shapeText, { color: t.pale }]}>
              Şekillendir
            </Text>
          </PlainButton>
        )}
      </View>
      <View>
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {room.name}
        </Text>
        <RoomFacts v={v} t={t} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { ...layout.row, gap: 8, paddingHorizontal: 10, paddingBottom: 9, borderBottomWidth: 1 },
  barTitle: { fontSize: 16, lineHeight: 21, fontWeight: '600', color: colors.text },
  header: { justifyContent: 'space-between', gap: 10, paddingHorizontal: 12, paddingBottom: 10, overflow: 'hidden' },
  ridge: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  buttons: { ...layout.row, gap: 7 },
  dot: { position: 'absolute', top: 7, right: 7, width: 8, height: 8, borderRadius: 4, backgroundColor: '#f472b6' },
  badge: {
    position: 'absolute',
    top: -2,
    right: -3,
    minWidth: 17,
    paddingHorizontal: 4,
    borderRadius: 9,
    overflow: 'hidden',
    textAlign: 'center',
    fontFamily: MONO,
    fontSize: 10.5,
    lineHeight: 17,
    fontWeight: '700',
  },
  shape: {
    ...layout.row,
    minHeight: 40,
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: 20,
    backgroundColor: 'rgba(0,0,0,0.3)',
  },
  shapeText: { fontSize: 12.5, fontWeight: '600' },
  title: { fontSize: 21, lineHeight: 27, fontWeight: '700', color: colors.text },
  below: { fontSize: 12.5, lineHeight: 17 },
  number: { fontFamily: MONO },
});
