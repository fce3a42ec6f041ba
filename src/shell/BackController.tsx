import { usePathname } from 'expo-router';
import { use, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSession } from '@/api/sessionStore';
import { leaveField, onBackPress } from '@/platform/backButton';
import { hasOverlay } from '@/services/overlayStack';
import { ScreenInFront } from '@/services/screenInFront';
import { BackButton } from './backButton';

const ABOVE_TABS = 92;
const ABOVE_LOCK_BUTTONS = 168;

/** Handles the back button, and shows how many more presses leave the app. */
export function BackController() {
  const [hint, setHint] = useState<string | null>(null);
  const [button] = useState(() => new BackButton(setHint));
  const path = usePathname();
  const screen = use(ScreenInFront);
  const insets = useSafeAreaInsets();
  const locked = useSession((session) => session.lock !== null);

  useEffect(() => button.routeChanged(path, screen), [button, path, screen]);
  const press = useEffectEvent(() => (!hasOverlay(screen) && leaveField()) || button.press());

  useEffect(() => {
    let stop = () => {};
    // The newest listener is called first, so register after the router.
    const timer = setTimeout(() => {
      stop = onBackPress(() => press());
    }, 0);
    return () => {
      clearTimeout(timer);
      stop();
      button.resetGuard();
    };
  }, [button]);

  return (
    <View style={[styles.layer, { paddingBottom: insets.bottom + (locked ? ABOVE_LOCK_BUTTONS : ABOVE_TABS) }]}>
      {hint ? (
        <Animated.View entering={FadeIn.duration(120)} exiting={FadeOut.duration(180)} style={styles.pill}>
          <Text style={styles.text}>{hint}</Text>
        </Animated.View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    // Above the lock screen, which is rendered later.
    zIndex: 1,
    pointerEvents: 'none',
    alignItems: 'center',
    justifyContent: 'flex-end',
  },
  pill: {
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderRadius: 999,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.12)',
    backgroundColor: 'rgba(28,28,34,0.96)',
    elevation: 8,
  },
  text: { color: '#fafafa', fontSize: 14, fontWeight: '600' },
});
