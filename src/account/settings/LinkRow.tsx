import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChevronRight, type LucideIcon } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Row, type RowProps } from '@/ui/uiKit';

interface LinkRowProps extends Omit<RowProps, 'icon' | 'right' | 'on'> {
  icon: LucideIcon;
  tint?: string;
  /** The screen that the row opens, unless it has an `onPress` of its own. */
  to?: Href;
  /** Stands before the chevron. */
  note?: ReactNode;
}

/** A row that leads somewhere. */
export function LinkRow({ icon: Icon, tint = colors.text, to, note, onPress, ...row }: LinkRowProps) {
  return (
    <Row
      {...row}
      icon={<Icon size={18} color={tint} />}
      onPress={onPress ?? (to ? () => router.push(to) : undefined)}
      right={
        <View style={styles.end}>
          {note}
          <ChevronRight size={18} color={colors.textFaint} />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ end: { ...layout.row, gap: 8 } });
