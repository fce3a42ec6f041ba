import { StyleSheet, Text, View } from 'react-native';
import { ShareBar } from '@/business/core/kit/bizCharts';
import { useAccent } from '@/ui/accent';
import { SendHorizontal } from '@/ui/icons';
import { colors, layout, space, textOn, type } from '@/ui/theme';
import { Button, FootBar } from '@/ui/uiKit';
import { amountText } from './splitRules';

interface SplitFooterProps {
  total: number;
  left: number;
  /** Why the parts do not make the bill. */
  difference: string | null;
  sending: boolean;
  onSend(): void;
}

/** How much of the bill is spoken for. */
export function SplitFooter({ total, left, difference, sending, onSend }: SplitFooterProps) {
  const accent = useAccent();
  const distributed = Math.max(0, total - left);
  return (
    <FootBar room={space.md} style={styles.bar}>
      {difference && (
        <Text role="status" accessibilityLiveRegion="polite" style={styles.difference}>
          {difference}
        </Text>
      )}
      <View style={styles.left}>
        <View style={styles.texts}>
          <Text style={type.small}>Kalan</Text>
          <Text style={[type.number, left > 0 && styles.open]}>
            {amountText(left)} / {amountText(total)} ₺
          </Text>
        </View>
        <View accessible role="img" aria-label={`Bölüştürülen ${amountText(distributed)} lira`}>
          <ShareBar value={distributed} max={Math.max(0.01, total)} color={colors.success} height={8} />
        </View>
      </View>
      <Button
        title={`Kasaya ilet · ${amountText(total)} ₺`}
        hint="Kişi başı tutarlar paylaşım menüsüyle kasaya gönderilir"
        icon={<SendHorizontal size={18} color={textOn(accent)} />}
        loading={sending}
        disabled={total === 0}
        onPress={onSend}
        style={styles.send}
      />
    </FootBar>
  );
}

const styles = StyleSheet.create({
  bar: {
    ...layout.row,
    flexWrap: 'wrap',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingTop: space.md,
    borderTopWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.bgElevated,
  },
  left: { flexGrow: 1, flexShrink: 1, flexBasis: 140, gap: 6 },
  texts: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.sm },
  difference: { ...type.bodyStrong, width: '100%', color: colors.warningText },
  open: { color: colors.warningText },
  send: { flexGrow: 1, maxWidth: '100%' },
});
