import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { markIntroSeen, setUsageMode, type UsageMode } from '@/api/introFlags';
import { playChatSound } from '@/ui/chatSounds';
import { layout } from '@/ui/theme';
import { BackChevron, ON, onbBack } from './Onboard';

/** Remembers how the app will be used and that the intro has been seen, then goes on. */
export function takePath(mode: UsageMode, next: Href): void {
  playChatSound('tap');
  markIntroSeen();
  setUsageMode(mode);
  router.push(next);
}

export function PathHeader({ name, right }: { name: string; right?: ReactNode }) {
  return (
    <View style={styles.header}>
      <BackChevron onPress={() => onbBack()} />
      <Text style={styles.name}>{name}</Text>
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { ...layout.row, gap: 4, minHeight: 56 },
  name: { flex: 1, color: ON.muted, fontSize: 13.5, fontWeight: '500' },
});
