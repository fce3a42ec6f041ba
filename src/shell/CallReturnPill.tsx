import { router, usePathname } from 'expo-router';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/core/callStore';
import { useGroupCall } from '@/calls/core/groupCallStore';
import { MonitorUp, Phone, UsersRound } from '@/ui/icons';
import { callPill } from './callPillRules';

const ICONS = { phone: Phone, share: MonitorUp, group: UsersRound };

/** Leads back to the running call. */
export function CallReturnPill() {
  const path = usePathname();
  const call = useCall();
  const group = useGroupCall();
  const shown = callPill(path, call, group, 0) !== null;
  return shown ? <Pill path={path} /> : null;
}

function Pill({ path }: { path: string }) {
  const insets = useSafeAreaInsets();
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const clock = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(clock);
  }, []);

  const pill = callPill(path, useCall(), useGroupCall(), now);
  if (!pill) return null;
  const Icon = ICONS[pill.icon];
  return (
    <View style={[styles.strip, { top: insets.top + 6 }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={pill.label}
        onPress={() => router.push(pill.href)}
        style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
      >
        <Icon size={15} color="#ffffff" />
        <Text numberOfLines={1} style={styles.text}>
          {pill.text}
        </Text>
        <Text style={styles.back}>Dön</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    maxWidth: '92%',
    height: 34,
    paddingHorizontal: 14,
    borderRadius: 17,
    backgroundColor: '#15803d',
    elevation: 8,
  },
  pressed: { opacity: 0.85 },
  text: { color: '#ffffff', fontSize: 13, fontWeight: '700', fontVariant: ['tabular-nums'], flexShrink: 1 },
  back: { color: '#dcfce7', fontSize: 13, fontWeight: '800' },
});
