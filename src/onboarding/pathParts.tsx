import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { markIntroSeen, setUsageMode, type UsageMode } from '@/api/introFlags';
import { playChatSound } from '@/ui/chatSounds';
import { ChevronLeft } from '@/ui/icons';
import { ON, onbBack } from './Onboard';

/** Takes a path: from here on the intro counts as seen and the app as used in this way. */
export function takePath(mode: UsageMode, next: Href): void {
  playChatSound('tap');
  markIntroSeen();
  setUsageMode(mode);
  router.push(next);
}

export function PathHeader({ name, right }: { name: string; right?: ReactNode }) {
  return (
    <View style={styles.header}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Geri"
        hitSlop={6}
        onPress={() => onbBack()}
        style={({ pressed }) => [styles.back, pressed && styles.pressed]}
      >
        <ChevronLeft size={24} color={ON.text} />
      </Pressable>
      <Text style={styles.name}>{name}</Text>
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 4, height: 56 },
  back: { width: 40, height: 40, marginLeft: -12, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  name: { flex: 1, color: ON.muted, fontSize: 13.5, fontWeight: '500' },
});
