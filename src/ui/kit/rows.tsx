import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { trUpper } from '@/api/formatters';
import { alpha, colors, layout, radius, type } from '../theme';
import { PlainButton } from './PlainButton';
import { SwitchMark } from './SwitchMark';

export interface SectionProps {
  title?: string;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  footer?: string | null;
}

export function Section({ title, children, style, footer }: SectionProps) {
  return (
    <View style={[styles.section, style]}>
      {title ? (
        // CSS upper case would turn "i" into "I" instead of "İ".
        <Text role="heading" style={styles.sectionTitle}>
          {trUpper(title)}
        </Text>
      ) : null}
      <View style={styles.card}>{children}</View>
      {footer ? <Text style={styles.footer}>{footer}</Text> : null}
    </View>
  );
}

export interface RowProps {
  icon?: ReactNode;
  title: string;
  subtitle?: string | null;
  right?: ReactNode;
  onPress?: () => void;
  /** Makes the row a switch with this state; `onPress` toggles it. */
  on?: boolean;
  /** Read aloud in place of the title. */
  label?: string;
  disabled?: boolean;
  danger?: boolean;
  /** Leaves out the line below. */
  last?: boolean;
  titleStyle?: StyleProp<TextStyle>;
}

export function Row({
  icon,
  title,
  subtitle,
  right,
  onPress,
  on,
  label,
  disabled = false,
  danger = false,
  last = false,
  titleStyle,
}: RowProps) {
  const content = (
    <>
      {icon ? <View style={styles.tile}>{icon}</View> : null}
      <View style={styles.texts}>
        <Text style={[type.body, danger && styles.danger, titleStyle]}>{title}</Text>
        {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
      </View>
      {right}
      {on !== undefined && <SwitchMark on={on} disabled={disabled} />}
    </>
  );
  const shape = [styles.row, !last && styles.line];
  if (!onPress) return <View style={shape}>{content}</View>;
  return (
    <PlainButton
      onPress={onPress}
      disabled={disabled}
      role={on === undefined ? 'button' : 'switch'}
      aria-checked={on}
      aria-label={on === undefined ? label : (label ?? title)}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={shape}
      lit={alpha(colors.white, 0.04)}
    >
      {content}
    </PlainButton>
  );
}

export function Divider({ style }: { style?: StyleProp<ViewStyle> }) {
  return <View style={[styles.divider, style]} />;
}

const styles = StyleSheet.create({
  section: { marginTop: 16 },
  sectionTitle: { ...type.label, marginHorizontal: 20, marginBottom: 8 },
  card: { ...layout.card, marginHorizontal: 16, borderRadius: radius.lg, overflow: 'hidden' },
  footer: { ...type.caption, marginHorizontal: 20, marginTop: 6 },
  row: {
    ...layout.row,
    // A button at the end goes below large letters.
    flexWrap: 'wrap',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 14,
    minHeight: 56,
  },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  tile: { ...layout.centred, width: 32, height: 32, borderRadius: 10, backgroundColor: colors.surface3 },
  texts: { flex: 1, minWidth: 110 },
  danger: { color: colors.danger },
  subtitle: { ...type.caption, marginTop: 2 },
  divider: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
});
