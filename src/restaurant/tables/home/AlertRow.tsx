/*
 * Draws one table alert as a row that can be pressed. The kind of the alert picks a colour and an
 * icon from ALERT_LOOKS, and that one colour tints the border, the fill, the icon, the code and
 * the chevron.
 */
import { StyleSheet, Text } from 'react-native';
import { ChevronRight } from '@/ui/icons';
import { alpha, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { TableAlert } from '../../core/tableAlerts';
import { ALERT_LOOKS } from './alertLooks';

interface AlertRowProps {
  a: TableAlert;
  /**
   * Gets no argument, so the caller binds the table: TablesHead closes over alert.code.
   */
  onPress(): void;
}

export function AlertRow({ a: { code, kind, text }, onPress }: AlertRowProps) {
  // Needs no fallback, because ALERT_LOOKS is a Record over TableAlertKind and has to hold an
  // entry for each kind.
  const { color, icon: Icon } = ALERT_LOOKS[kind];
  return (
    <PlainButton
      onPress={onPress}
      aria-label={`Masa ${code}: ${text}`}
      style={[styles.row, { borderColor: alpha(color, 0.5), backgroundColor: alpha(color, 0.1) }]}
      fade={0.7}
    >
      <Icon size={20} color={color} />
      <Text numberOfLines={1} style={[styles.code, { color }]}>
        {code}
      </Text>
      <Text style={styles.text}>{text}</Text>
      <ChevronRight size={18} color={color} />
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  row: {
    ...layout.row,
    minHeight: 52,
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1,
    borderRadius: radius.md,
  },
  code: { ...type.heading, maxWidth: '40%' },
  text: { ...type.body, fontSize: 14.5, flex: 1 },
});
