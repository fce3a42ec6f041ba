import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { LucideIcon } from './icons';
import { colors, layout, type } from './theme';

interface FullScreenNoticeProps {
  icon: LucideIcon;
  tint: string;
  title: string;
  text: string;
  /** Technical text for support. */
  detail?: string;
  /** Space below the status bar. */
  top: number;
  /** The buttons. */
  children: ReactNode;
}

/** A full-screen message with buttons, shown instead of a screen. */
export function FullScreenNotice({ icon: Icon, tint, title, text, detail, top, children }: FullScreenNoticeProps) {
  const insets = useSafeAreaInsets();
  return (
    <ScrollView
      style={layout.screen}
      contentContainerStyle={[styles.content, { paddingTop: insets.top + top, paddingBottom: insets.bottom + 24 }]}
    >
      <View style={styles.circle}>
        <Icon size={34} color={tint} />
      </View>
      <Text style={[type.title, styles.centred]}>{title}</Text>
      <Text style={[type.body, styles.centred, styles.muted]}>{text}</Text>
      {detail ? (
        <Text numberOfLines={3} style={[styles.centred, styles.detail]}>
          {detail}
        </Text>
      ) : null}
      <View style={layout.fill} />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingHorizontal: 24, gap: 12 },
  circle: {
    ...layout.centred,
    width: 80,
    height: 80,
    borderRadius: 40,
    backgroundColor: colors.surface2,
    alignSelf: 'center',
    marginBottom: 12,
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  detail: { fontSize: 12.5, color: colors.textFaint, fontFamily: 'monospace' },
});
