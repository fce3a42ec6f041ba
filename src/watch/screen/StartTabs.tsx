import { Pressable, StyleSheet, Text } from 'react-native';
import { useAccent } from '@/ui/accent';
import type { LucideIcon } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { ChipRow, haptic } from '@/ui/uiKit';

export interface StartTab {
  key: 'link' | 'platforms' | 'films' | 'history';
  label: string;
  Icon: LucideIcon;
}

interface StartTabsProps {
  tabs: readonly StartTab[];
  tab: StartTab['key'];
  onTab: (tab: StartTab['key']) => void;
}

export function StartTabs({ tabs, tab, onTab }: StartTabsProps) {
  const accent = useAccent();
  return (
    <ChipRow edge={20}>
      {tabs.map(({ key, label, Icon }) => {
        const isOn = key === tab;
        return (
          <Pressable
            key={key}
            onPress={() => {
              haptic.select();
              onTab(key);
            }}
            role="tab"
            aria-selected={isOn}
            style={[styles.tab, isOn && { backgroundColor: alpha(accent, 0.18), borderColor: alpha(accent, 0.6) }]}
          >
            <Icon size={16} color={isOn ? colors.text : colors.textMuted} />
            <Text style={[styles.text, isOn && styles.on]}>{label}</Text>
          </Pressable>
        );
      })}
    </ChipRow>
  );
}

const styles = StyleSheet.create({
  tab: {
    ...layout.row,
    gap: 6,
    minHeight: 40,
    paddingHorizontal: 13,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
  },
  text: { ...type.small, fontWeight: '600' },
  on: { color: colors.text },
});
