import { router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { WatchConfig } from '@/api/records/chat';
import type { WatchSession } from '@/api/records/watch';
import { toast } from '@/services/toastStore';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { X } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { useWatchConfig } from '../core/watchAvailability';
import { setMini, useConvWatch } from '../core/watchStore';
import { FloatingReactions } from './FloatingReactions';
import { cornersOf, pictureSize, TITLE_HEIGHT } from './miniCorners';
import { SyncedPlayer } from './SyncedPlayer';
import { useCornerDrag } from './useCornerDrag';

interface MiniCardProps {
  /** The conversation's id, or minus the id of a space room. */
  conv: number;
}

/** Goes on playing above all screens. */
export function MiniCard({ conv }: MiniCardProps) {
  const { session, loaded } = useConvWatch(conv);
  const config = useWatchConfig();
  const hadSession = useRef(false);
  useEffect(() => {
    if (session) hadSession.current = true;
    else if (loaded && hadSession.current) {
      toast.info('Birlikte İzle sona erdi');
      setMini(null);
    }
  }, [session, loaded]);
  return session && config ? <Card conv={conv} session={session} config={config} /> : null;
}

function Card({ conv, session, config }: MiniCardProps & { session: WatchSession; config: WatchConfig }) {
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const { gesture, place } = useCornerDrag(cornersOf(window, insets));
  // The server ends a film only if it knows its length, and the phone must not stay awake all night.
  const [isOver, setOver] = useState(false);
  const isPlaying = session.state === 'playing' && !isOver;
  useKeepAwakeWhen(isPlaying, 'mirelo-izle-mini');
  const size = pictureSize(window);
  // Its screen may still lie beneath this one.
  const open = () =>
    router.push({ pathname: '/izle/[id]', params: { id: String(conv) } }, { dangerouslySingular: true });

  return (
    // What moves lies around the detector: a phone looks for touches where the detector stood before its content moved.
    <Animated.View style={[styles.place, place]}>
      <GestureDetector gesture={gesture} touchAction="none">
        <View style={[styles.card, { width: size.width }]}>
          <SyncedPlayer
            key={session.id}
            conv={conv}
            heartbeatSeconds={config.heartbeat_seconds}
            driftSeek={config.drift_seek_seconds}
            driftNudge={config.drift_nudge_seconds}
            onInfo={({ ended }) => setOver(ended)}
            onPress={open}
            compact
            style={size}
          >
            <FloatingReactions conv={conv} size={20} />
          </SyncedPlayer>
          <PlainButton
            onPress={open}
            aria-label={`Birlikte İzle: ${session.title}. Açmak için dokunun`}
            style={styles.bar}
          >
            <View style={[styles.dot, isPlaying && styles.live]} />
            <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.title}>
              {session.title}
            </Text>
          </PlainButton>
          <PlainButton
            onPress={() => setMini(null)}
            aria-label="Birlikte İzle'den ayrıl"
            hitSlop={8}
            style={styles.close}
          >
            <X size={14} color={colors.white} />
          </PlainButton>
        </View>
      </GestureDetector>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0 },
  card: {
    overflow: 'hidden',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.borderStrong,
    backgroundColor: colors.surface,
    boxShadow: '0 8px 24px rgba(0,0,0,0.5)',
    userSelect: 'none',
  },
  bar: { ...layout.row, height: TITLE_HEIGHT, gap: 6, paddingHorizontal: 8 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.textSubtle },
  live: { backgroundColor: colors.danger },
  title: { ...type.caption, flex: 1, color: colors.text },
  close: {
    ...layout.centred,
    position: 'absolute',
    top: 6,
    right: 6,
    width: 24,
    height: 24,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.black, 0.7),
  },
});
