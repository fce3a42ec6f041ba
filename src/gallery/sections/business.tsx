/*
 * Lays out the building blocks of the business screens on one scrolling page, with invented
 * figures. The constants at the top feed the chips and charts, while a few pieces of local state
 * make the search field, chips, keypads, sheet and clock respond to touch. Views that would
 * normally fill a screen, such as the missing access and error states, each stand in a dashed
 * frame further down.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ApiError } from '@/api/errors';
import { formatMoney, formatTime } from '@/api/formatters';
import {
  BranchButton,
  Card,
  ChipRow,
  ModuleGate,
  NumericKeypad,
  PickTenant,
  QueryError,
  SearchField,
  ServerUpdateNote,
  Sheet,
  StatTile,
  ToneChip,
} from '@/business/core/biz';
import { MODULES } from '@/business/core/bizModules';
import { NoAccess } from '@/business/core/gate';
import { Atmosphere, BarChart, Donut, GLOWS, methodColor, ShareBar } from '@/business/core/kit/bizCharts';
import { moduleGlyphs } from '@/business/core/moduleGlyphs';
import { useTime } from '@/services/useNow';
import { alpha, colors, layout, type } from '@/ui/theme';
import { Button, Chip } from '@/ui/uiKit';

/**
 * Shown on this page's chip in the gallery's bar.
 */
export const title = 'İşletme';

/**
 * Each tone also serves as the label of its own chip, so a wrong colour can be traced to its name
 * at once.
 */
const TONES = ['amber', 'sky', 'violet', 'indigo', 'emerald', 'rose', 'zinc', 'good', 'warn', 'bad', 'info', 'muted'];

/**
 * Sales for 19 hours in a row, the first for 05 and the last for 23. The two zeros at the start
 * show how the chart treats hours without sales.
 */
const HOURS = [0, 0, 240, 900, 1350, 1120, 1780, 2460, 3120, 2210, 1490, 1260, 1730, 2890, 3640, 3980, 2750, 1180, 310];
/**
 * The index decides the hour, so inserting a value moves all later ones. Index 15 with 3980
 * becomes key and label '20', title '20:00' and, as 3980 / 148 rounds to 27, the subtitle '27
 * fiş'.
 */
const BARS = HOURS.map((value, index) => {
  const hour = String(index + 5).padStart(2, '0');
  return { key: hour, label: hour, value, title: `${hour}:00`, sub: `${Math.round(value / 148)} fiş` };
});

/**
 * The colour is derived from the key, so the keys have to be ones that methodColor knows how to
 * tell apart. The 4 in the middle of the chart is written by hand and has to follow the number of
 * entries here.
 */
const SHARES = [
  { key: 'card', label: 'Kart', value: 8420 },
  { key: 'cash', label: 'Nakit', value: 3110 },
  { key: 'meal', label: 'Yemek kartı', value: 1980 },
  { key: 'online', label: 'Online', value: 640 },
].map((share) => ({ ...share, color: methodColor(share.key) }));

/** A frame for views that normally fill the screen. */
const Frame = ({ children }: { children: ReactNode }) => <View style={styles.frame}>{children}</View>;

export default function BusinessSection() {
  const [search, setSearch] = useState('');
  // The chosen chip by its place in the row, so 0 is the first label.
  const [chip, setChip] = useState(0);
  // Held as text with a decimal comma, as typed, so that an unfinished number can stand. The
  // keypad in the card and the one in the sheet share it: what is entered in one shows in the
  // other. When it is empty, both displays show 0.
  const [amount, setAmount] = useState('12,5');
  const [open, setOpen] = useState(false);
  // Pressing the card with the time flips this, which shows the clock both running and stopped.
  const [ticking, setTicking] = useState(true);
  const now = useTime(ticking);

  // Some parts appear twice on purpose to show their variants: the branch button with and without
  // a given branch, the update note compact and full, and the query error once with a message and
  // a retry, once as a 404 for a single record.
  return (
    <View style={styles.page}>
      <Atmosphere glows={GLOWS.calm} />
      <View style={styles.wrap}>
        <BranchButton />
        <BranchButton allowAll={false} shown={{ id: 1, name: 'Kadıköy Çarşı ve Rıhtım Şubesi' }} />
      </View>

      <SearchField value={search} onChangeText={setSearch} placeholder="Ürün ya da barkod ara" />
      <ChipRow style={styles.bleed}>
        {['Bugün', 'Dün', 'Bu hafta', 'Bu ay', 'Özel', 'Geçen yılın aynı ayı'].map((label, index) => (
          <Chip key={label} label={label} active={index === chip} onPress={() => setChip(index)} />
        ))}
      </ChipRow>

      <Card title="Bugünkü siparişler" right={<ToneChip label="Canlı" tone="good" />}>
        <View style={styles.tiles}>
          <StatTile label="Fiş" value="87" sub="Dün: 80" />
          <StatTile label="Ortalama sepet" value="1.234.567,89 ₺" />
          <StatTile label="Kasa farkı" value="−4,50 ₺" tone="bad" sub="Sayım eksik" />
        </View>
        <ShareBar value={3} max={5} color={colors.warning} />
      </Card>
      <Card right={<Text style={type.caption}>{formatTime(now)}</Text>} onPress={() => setTicking(!ticking)}>
        <Text style={type.body}>{ticking ? 'Saat işliyor, durdurmak için dokunun' : 'Saat durdu'}</Text>
      </Card>

      <View style={styles.wrap}>
        {TONES.map((tone) => (
          <ToneChip key={tone} label={tone} tone={tone} />
        ))}
      </View>

      <Card title="Saatlere göre satış">
        <BarChart data={BARS} color="#3987e5" format={formatMoney} />
      </Card>
      <Card title="Ödeme dağılımı">
        <Donut slices={SHARES} center={<Text style={type.heading}>4</Text>} />
      </Card>

      <Card title="Modüller">
        <View style={styles.wrap}>
          {MODULES.map(({ key, title: name, glyph, color }) => {
            // The capital letter matters: JSX takes a lowercase name for a built-in element and
            // not for the variable.
            const Glyph = moduleGlyphs[glyph];
            return (
              <View key={key} accessibilityLabel={name} style={[styles.glyph, { backgroundColor: alpha(color, 0.16) }]}>
                <Glyph size={22} color={color} />
              </View>
            );
          })}
        </View>
      </Card>

      <Card title="Miktar">
        <Text style={type.display}>{amount || '0'}</Text>
        <NumericKeypad value={amount} onChange={setAmount} />
      </Card>

      {/* The sheet covers its parent; this frame replaces the screen. */}
      <View style={[styles.frame, styles.screen]}>
        <Button title="Sayfayı aç" variant="secondary" onPress={() => setOpen(true)} />
        <Sheet
          visible={open}
          onClose={() => setOpen(false)}
          title="Stok sayımı"
          subtitle="Domates, salkım"
          sticky={<Text style={[type.display, styles.sheetPart]}>{amount || '0'} kg</Text>}
          footer={
            <View style={styles.sheetPart}>
              <Button title="Kaydet" onPress={() => setOpen(false)} />
            </View>
          }
        >
          <NumericKeypad value={amount} onChange={setAmount} />
        </Sheet>
      </View>

      <ServerUpdateNote compact />
      <Frame>
        <ModuleGate allowed={(access) => access.reports}>
          <Text style={type.body}>Raporları görebiliyorsunuz.</Text>
        </ModuleGate>
      </Frame>
      <Frame>
        <ServerUpdateNote />
      </Frame>
      <Frame>
        <NoAccess />
      </Frame>
      <Frame>
        <PickTenant />
      </Frame>
      <Frame>
        <QueryError error={new ApiError('Sunucu yanıt vermedi. Bağlantınızı kontrol edin.', 0)} onRetry={() => {}} />
      </Frame>
      <Frame>
        <QueryError error={new ApiError('', 404)} record />
      </Frame>
    </View>
  );
}

/**
 * Some values depend on each other. `bleed` takes back the 16 of padding in `page`, so the chip
 * row reaches both edges. `screen` gives the sheet's frame a fixed height of 620 and clips it, so
 * that the sheet has a bounded parent to cover and nothing of it shows outside.
 */
const styles = StyleSheet.create({
  page: { gap: 16, padding: 16 },
  bleed: { marginHorizontal: -16 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  frame: {
    minHeight: 300,
    padding: 16,
    justifyContent: 'center',
    borderColor: colors.border,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 18,
  },
  screen: { height: 620, overflow: 'hidden' },
  glyph: { ...layout.centred, width: 42, height: 42, borderRadius: 12 },
  sheetPart: { paddingHorizontal: 16, paddingVertical: 8 },
});
