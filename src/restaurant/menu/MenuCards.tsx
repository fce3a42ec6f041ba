import { Pressable, StyleSheet, Text, View } from 'react-native';
import { inOneLine } from '@/api/formatters';
import type { MenuInsights, MenuRunout, MenuRunoutItem } from '@/api/records/restaurant';
import { Hourglass, type LucideIcon, ScanSearch } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { timeLeft } from './menuRules';

const MOST_SHOWN = 5;

interface RunoutProps {
  r: MenuRunout;
  accent: string;
  /** Whether the item can still be marked as sold out. */
  isOnSale(id: number): boolean;
  onOff(id: number): void;
}

/** What will soon be gone. */
export const Runout = ({ r: { branch, items }, accent, isOnSale, onOff }: RunoutProps) => (
  <View style={[styles.card, styles.urgent]}>
    <CardHead icon={Hourglass} color={colors.danger} title={`Yakında biter · ${branch.name}`} />
    {items.slice(0, MOST_SHOWN).map((item) => (
      <View key={item.id} style={styles.row}>
        <View style={styles.fill}>
          <Text numberOfLines={2} style={type.bodyStrong}>
            {item.name}
          </Text>
          <Text style={type.caption}>{portionsLeft(item)}</Text>
        </View>
        {item.portions_left === 0 ? (
          <OffButton name={item.name} disabled={!isOnSale(item.id)} onPress={() => onOff(item.id)} />
        ) : (
          <TimeLeft minutes={item.eta_min} accent={accent} />
        )}
      </View>
    ))}
    <Text style={type.caption}>Reçete ve stoktan, bugünkü satış hızıyla hesaplanır.</Text>
  </View>
);

const portionsLeft = ({ portions_left, limiting }: MenuRunoutItem): string =>
  inOneLine(portions_left === 0 ? 'Stok bitti' : `${portions_left} porsiyon kaldı`, limiting && `${limiting} azalıyor`);

function TimeLeft({ minutes, accent }: { minutes: number | null; accent: string }) {
  const { text, urgency } = timeLeft(minutes);
  const color = { none: accent, soon: colors.warning, now: colors.danger }[urgency];
  return <Text style={[type.number, { color }]}>{text}</Text>;
}

const OffButton = ({ name, disabled, onPress }: { name: string; disabled: boolean; onPress(): void }) => (
  <Pressable
    role="button"
    aria-label={`${name}: bitti olarak işaretle`}
    disabled={disabled}
    hitSlop={6}
    onPress={onPress}
    style={({ pressed }) => [styles.off, (pressed || disabled) && styles.faded]}
  >
    <Text style={styles.offText}>Bitti yap</Text>
  </Pressable>
);

interface XrayProps {
  x: MenuInsights;
  /** Shows the items that nobody buys. */
  onDead(): void;
  accent: string;
}

/** What the sales say about the menu. */
export const Xray = ({ x: { days, stars, stars_share, dead }, onDead, accent }: XrayProps) => (
  <View style={styles.card}>
    <CardHead icon={ScanSearch} color={accent} title={`Menü röntgeni · son ${days} gün`} />
    {stars.length > 0 && (
      <Text style={type.body}>
        <Text style={styles.bold}>{stars.map(({ name }) => name).join(', ')}</Text>
        {` cironun %${stars_share}'ini getiriyor.`}
      </Text>
    )}
    {dead.length > 0 ? (
      <PlainButton onPress={onDead} style={styles.dead} fade={0.5}>
        <Text style={styles.deadText}>
          {`${dead.length} ürün ${days} gündür hiç satılmadı. Menüden kaldırmak seçimi kolaylaştırır, mutfağın yükünü azaltır. `}
          <Text style={[styles.bold, { color: colors.text }]}>Göster</Text>
        </Text>
      </PlainButton>
    ) : (
      <Text style={type.small}>Satmayan ürün yok, menü sağlıklı görünüyor.</Text>
    )}
  </View>
);

const CardHead = ({ icon: Icon, color, title }: { icon: LucideIcon; color: string; title: string }) => (
  <View style={styles.head}>
    <Icon size={18} color={color} />
    <Text style={[type.bodyStrong, styles.fill]}>{title}</Text>
  </View>
);

const styles = StyleSheet.create({
  fill: { flexGrow: 1, flexBasis: 160 },
  card: { ...layout.card, gap: space.md, padding: space.lg, borderRadius: radius.lg },
  urgent: { borderColor: alpha(colors.danger, 0.4) },
  head: { ...layout.row, gap: space.sm },
  row: { ...layout.row, flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.md },
  off: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
    backgroundColor: colors.dangerSoft,
  },
  offText: { ...type.small, fontWeight: '700', color: colors.dangerText },
  faded: { opacity: 0.5 },
  bold: { fontWeight: '700' },
  dead: { padding: space.md, borderRadius: radius.md, backgroundColor: colors.warningSoft },
  deadText: { ...type.small, color: colors.warningText },
});
