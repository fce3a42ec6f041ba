import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatMoney } from '@/api/formatters';
import type { CatalogOption, CatalogProduct, OptionGroup } from '@/api/records/restaurant';
import { useAccent } from '@/ui/accent';
import { Check } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button, Field, PlainButton } from '@/ui/uiKit';
import { lineOf, MAX_NOTE, MAX_QTY, type NewLine } from '../core/cartRules';
import { missingGroup, toggleOption } from '../core/optionRules';
import type { Wish } from './Picker';
import { Stepper } from './Stepper';

interface DetailProps {
  product: CatalogProduct;
  groups: OptionGroup[];
  wish: Wish;
  onChange(change: Partial<Wish>): void;
}

export function detailSubtitle({ combo }: CatalogProduct, groups: OptionGroup[]): string {
  if (combo) return 'Menü varsayılan seçimlerle eklenir';
  return groups.length ? 'Seçenekleri belirleyin' : 'Adet ve not';
}

const limitsOf = ({ min, max }: OptionGroup): string =>
  [min > 0 ? `· en az ${min}` : '· isteğe bağlı', ...(max > 1 ? [`· en çok ${max}`] : [])].join(' ');

export function DetailContent({ groups, wish, onChange, onBack }: DetailProps & { onBack(): void }) {
  const { options, note } = wish;
  return (
    <View style={styles.content}>
      {groups.map((group) => (
        <View key={group.id} style={styles.group}>
          <Text role="heading" aria-level={2} style={type.bodyStrong}>
            {group.name} <Text style={type.caption}>{limitsOf(group)}</Text>
          </Text>
          <View style={styles.options}>
            {group.options.map((option) => (
              <OptionToggle
                key={option.id}
                option={option}
                checked={options.includes(option.id)}
                onPress={() => onChange({ options: toggleOption(options, group, option.id) })}
              />
            ))}
          </View>
        </View>
      ))}
      <Field
        value={note}
        onChangeText={(text) => onChange({ note: text })}
        placeholder="Not (ör. az şekerli)"
        aria-label="Not"
        maxLength={MAX_NOTE}
      />
      <PlainButton onPress={onBack} style={styles.back}>
        <Text style={styles.backText}>← Ürün listesine dön</Text>
      </PlainButton>
    </View>
  );
}

interface OptionToggleProps {
  option: CatalogOption;
  checked: boolean;
  onPress(): void;
}

function OptionToggle({ option: { name, price }, checked, onPress }: OptionToggleProps) {
  const accent = useAccent();
  return (
    <Pressable
      onPress={onPress}
      role="checkbox"
      aria-checked={checked}
      style={[styles.option, checked && { borderColor: accent, backgroundColor: alpha(accent, 0.18) }]}
    >
      {checked && <Check size={16} color={accent} />}
      {/* One text breaks where it has to. A row that wraps would now and then break on a phone although all fits. */}
      <Text style={styles.optionName}>
        {name}
        {price ? <Text style={type.small}>{`  +${formatMoney(price).replace(' ', '\u00a0')}`}</Text> : null}
      </Text>
    </Pressable>
  );
}

export function DetailFooter({ product, groups, wish, onChange, onAdd }: DetailProps & { onAdd(line: NewLine): void }) {
  const { options, qty } = wish;
  const missing = missingGroup(options, groups);
  const line = lineOf(product, groups, wish);
  return (
    <View style={styles.footer}>
      <Stepper
        qty={qty}
        onMinus={() => onChange({ qty: Math.max(1, qty - 1) })}
        onPlus={() => onChange({ qty: Math.min(MAX_QTY, qty + 1) })}
      />
      <Button
        title={missing ? `${missing.name} seçin` : `Sepete ekle · ${formatMoney(line.unit * qty)}`}
        disabled={missing !== null}
        onPress={() => onAdd(line)}
        style={styles.add}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg },
  group: { gap: space.sm },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  option: {
    ...layout.row,
    minHeight: 46,
    maxWidth: '100%',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface2,
  },
  optionName: { ...type.body, flexShrink: 1 },
  back: { minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start' },
  backText: { ...type.small, color: colors.link, fontWeight: '600' },
  footer: { ...layout.row, flexWrap: 'wrap', gap: space.sm, paddingHorizontal: space.lg, paddingTop: space.md },
  add: { flexGrow: 1, flexBasis: 180 },
});
