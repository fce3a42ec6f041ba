import { StyleSheet, Text, View } from 'react-native';
import { formatMoney } from '@/api/formatters';
import type { MenuItem } from '@/api/records/restaurant';
import { useSingleTap } from '@/ui/doubleTap';
import { Flame, Pencil, Star } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton, SwitchMark } from '@/ui/uiKit';
import type { InsightTag } from './menuRules';

const TAG_COLORS = { star: colors.success, dead: colors.danger, sleepy: colors.warning };

interface ItemRowProps {
  item: MenuItem;
  onToggle(item: MenuItem, active: boolean): void;
  onPrice(item: MenuItem): void;
  accent: string;
  tag: InsightTag | undefined;
}

export function ItemRow({ item, onToggle, onPrice, accent, tag }: ItemRowProps) {
  const { name, price, price_half, active, popular, chef } = item;
  const toggle = useSingleTap(() => onToggle(item, !active));
  return (
    <View style={[styles.row, !active && styles.soldOut]}>
      <PlainButton
        aria-label={`${name}, fiyat ${formatMoney(price)}, değiştir`}
        onPress={() => onPrice(item)}
        style={styles.facts}
        fade={0.6}
      >
        <View style={styles.line}>
          <Text numberOfLines={2} style={[styles.name, !active && styles.struck]}>
            {name}
          </Text>
          {popular && <Flame size={15} color="#f97316" />}
          {chef && <Star size={15} color="#fbbf24" fill="#fbbf24" />}
        </View>
        <View style={styles.line}>
          <Text style={[type.number, { color: accent }]}>{formatMoney(price)}</Text>
          {price_half !== null && <Text style={type.small}>· yarım {formatMoney(price_half)}</Text>}
          <Pencil size={13} color={colors.textSubtle} />
        </View>
        {active && tag && <Text style={[styles.tag, { color: TAG_COLORS[tag.kind] }]}>{tag.text}</Text>}
      </PlainButton>
      <PlainButton
        role="switch"
        aria-checked={active}
        aria-label={active ? `${name}: satışta, bitti olarak işaretle` : `${name}: bitti, satışa aç`}
        onPress={toggle}
        style={styles.switch}
        fade={0.6}
      >
        <Text style={[styles.state, { color: active ? colors.success : colors.danger }]}>
          {active ? 'Satışta' : 'Bitti'}
        </Text>
        <SwitchMark on={active} />
      </PlainButton>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    ...layout.row,
    // In large letters the switch gets a line of its own.
    flexWrap: 'wrap',
    columnGap: space.md,
    minHeight: 72,
    marginHorizontal: space.lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  soldOut: { opacity: 0.6 },
  facts: { flexGrow: 1, flexBasis: 170, gap: 2, paddingVertical: space.md },
  line: { ...layout.row, flexWrap: 'wrap', gap: 6 },
  name: { ...type.bodyStrong, flexShrink: 1 },
  struck: { textDecorationLine: 'line-through' },
  tag: { ...type.caption, fontWeight: '700' },
  switch: { ...layout.centred, minHeight: 56, marginLeft: 'auto', gap: 4 },
  state: { ...type.caption, fontWeight: '600' },
});
