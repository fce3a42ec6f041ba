/*
 * Draws the panel at the foot of the room for the table in hand. The table comes from the list and
 * the guest from a query of its own, so the name, tags and favourite may appear later than the
 * rest, and the buttons work without them. Ordering, speaking and the favourite share one handler
 * that opens the table's page; splitting the bill has its own route. The panel is measured on
 * layout and reports its height to the parent, which makes room for it.
 */
import { BlurView } from 'expo-blur';
import { type Href, router } from 'expo-router';
import type { ReactNode, RefObject } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View, type ViewInstance } from 'react-native';
import { formatMoney, inOneLine } from '@/api/formatters';
import type { DiningTable, GuestFavorite, TableGuest } from '@/api/records/restaurant';
import { ROUTES } from '@/business/core/bizRoutes';
import { FitText } from '@/platform/fitText';
import { GrabHandle } from '@/ui/GrabHandle';
import { Cake, Mic, Plus, Split, TriangleAlert } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, IconButton, PlainButton } from '@/ui/uiKit';
import { isBusy } from '../../core/tableStatus';
import { useWaiterPlace } from '../../core/useWaiterPlace';

const VIOLET = '#a78bfa';
const AMBER = '#fcd34d';
const PINK = '#f9a8d4';
/**
 * Side of the square buttons and of the tile with the code, and the least height of the order
 * button and the favourite, so that they line up.
 */
const BUTTON = 56;
/** Least room for the words of the first button, before letters grow. */
const ORDER_WIDTH = 130;
/** In large letters the panel scrolls, so that some of the room stays in sight. */
const MOST_OF_WINDOW = 0.55;

interface TablePanelProps {
  table: DiningTable;
  /** Unknown until the table's details have come. */
  guest: TableGuest | null;
  /** What lies behind the panel, to be blurred. */
  behind: RefObject<ViewInstance | null>;
  /**
   * Called again whenever the layout changes, for instance when the guest's tags come in and make
   * the panel taller.
   */
  onHeight(height: number): void;
}

/** The table in hand: who sits there, and what a waiter does next. */
export function TablePanel({ table, guest, behind, onHeight }: TablePanelProps) {
  const { code } = table;
  const { branch } = useWaiterPlace();
  // Read through the hook, so turning the phone or changing the letter size draws the panel anew
  // with fresh limits.
  const { height, fontScale } = useWindowDimensions();
  // Passes on only the table and the branch. Pressing the favourite opens the same page and does
  // not name the product to it.
  const order = () => open(ROUTES.waiterTable(code, branch));
  // Only the first favourite is offered. It is undefined without a guest or with an empty list,
  // and the row is then left out.
  const favorite = guest?.favorites[0];
  // In a window 800 high the content scrolls beyond 440. The order button starts from 130 and
  // grows with the letters, to 260 at a scale of 2, which is what sends the square buttons to the
  // next line on a narrow phone. The TapShield is keyed by the code, so it is mounted anew for
  // another table but not when the same one is refreshed.
  return (
    <View role="region" aria-label={`Masa ${code}`} style={styles.place}>
      <BlurView
        tint="dark"
        intensity={70}
        blurTarget={behind}
        blurMethod="dimezisBlurViewSdk31Plus"
        onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
        style={styles.panel}
      >
        <GrabHandle />
        <ScrollView style={{ maxHeight: MOST_OF_WINDOW * height }} contentContainerStyle={styles.content}>
          <Head table={table} guest={guest} />
          {guest && <Tags guest={guest} />}
          {favorite && <Usual favorite={favorite} onPress={order} />}
          <View style={styles.buttons}>
            <PlainButton onPress={order} style={[styles.order, { flexBasis: ORDER_WIDTH * fontScale }]} fade={0.8}>
              <Plus size={20} color="#18181b" />
              <Text style={styles.orderText}>Sipariş ekle</Text>
            </PlainButton>
            <IconButton label="Sesle sipariş ver" size={BUTTON} tint="#7c3aed" onPress={order}>
              <Mic size={23} color={colors.white} />
            </IconButton>
            <IconButton
              label="Hesabı böl"
              size={BUTTON}
              tint={alpha(colors.white, 0.12)}
              onPress={() => open(ROUTES.splitBill(code, branch))}
            >
              <Split size={22} color={colors.text} />
            </IconButton>
          </View>
        </ScrollView>
        <TapShield key={code} />
      </BlurView>
    </View>
  );
}

/**
 * The route is a built string, and the cast silences the type check, so a wrong route would show
 * only when pressed.
 */
function open(route: string): void {
  haptic.light();
  router.push(route as Href);
}

function Head({ table, guest }: { table: DiningTable; guest: TableGuest | null }) {
  const { code, status, seats, since_min, total } = table;
  const busy = isBusy(status);
  // Facts that do not apply stay in the array as null or false and are left to inOneLine. A third
  // visit, 4 seats, 25 minutes and a total of 0 give "3. ziyaret", "4 kişi", "25 dk" and false.
  // The minutes are compared with null so that 0 is still told.
  const facts = [
    guest && `${guest.visits}. ziyaret`,
    `${seats} kişi`,
    since_min !== null && `${since_min} dk`,
    total !== 0 && formatMoney(total),
  ];
  // The guest's name comes first. Without one a busy table is called by its code and any other
  // "Boş masa", so the heading of a busy table can change from code to name once the guest is
  // known.
  return (
    <View style={styles.head}>
      <View style={[styles.tile, { borderColor: alpha(VIOLET, busy ? 0.9 : 0.35) }]}>
        <FitText maxFontSizeMultiplier={1.3} style={styles.code}>
          {code}
        </FitText>
      </View>
      <View style={layout.fill}>
        <Text role="heading" numberOfLines={2} style={type.title}>
          {guest?.name ?? (busy ? `Masa ${code}` : 'Boş masa')}
        </Text>
        <Text style={type.small}>{inOneLine(...facts)}</Text>
      </View>
    </View>
  );
}

function Tags({ guest: { note, birthday_in } }: { guest: TableGuest }) {
  // Returning null matters for the spacing: an empty row would still take a gap in the column.
  // Days are compared with null because 0 is a real value, the birthday itself; 3 gives "Doğum
  // günü 3 gün sonra".
  if (!note && birthday_in === null) return null;
  return (
    <View style={styles.tags}>
      {note && (
        <Tag color={AMBER} icon={<TriangleAlert size={17} color={AMBER} />}>
          {note}
        </Tag>
      )}
      {birthday_in !== null && (
        <Tag color={PINK} icon={<Cake size={17} color={PINK} />}>
          {birthday_in === 0 ? 'Bugün doğum günü' : `Doğum günü ${birthday_in} gün sonra`}
        </Tag>
      )}
    </View>
  );
}

/**
 * Colours the words and, more faintly, the fill. The icon has to come in its colour already.
 */
const Tag = ({ color, icon, children }: { color: string; icon: ReactNode; children: string }) => (
  <View style={[styles.tag, { backgroundColor: alpha(color, 0.16) }]}>
    {icon}
    <Text style={[styles.tagText, { color }]}>{children}</Text>
  </View>
);

/**
 * The label replaces the words inside for a screen reader, so it also says that pressing opens the
 * table. A "Latte" with "Büyük" and "Sıcak" as usual reads "Latte · Büyük, Sıcak"; with nothing
 * usual the name stands without the dot.
 */
function Usual({ favorite: { name, times, usual }, onPress }: { favorite: GuestFavorite; onPress(): void }) {
  return (
    <PlainButton onPress={onPress} aria-label={`Her zamanki: ${name}. Masayı aç`} style={styles.usual} fade={0.8}>
      <View style={layout.fill}>
        <Text style={type.caption}>Her zamanki · {times} kez</Text>
        <Text style={type.bodyStrong}>{usual.length ? `${name} · ${usual.join(', ')}` : name}</Text>
      </View>
      <Plus size={20} color={VIOLET} />
    </PlainButton>
  );
}

/**
 * The outer view spans the full width over the plan, while the panel stops at 640. With box-none,
 * touches beside the panel on a wide screen still reach the plan. The hidden overflow clips the
 * blur to the rounded corners.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0, alignItems: 'center', pointerEvents: 'box-none' },
  panel: {
    width: '100%',
    maxWidth: 640,
    paddingTop: space.sm,
    overflow: 'hidden',
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    borderTopWidth: 1,
    borderColor: colors.borderStrong,
    // Phones that cannot blur still have to keep the text readable.
    backgroundColor: 'rgba(14,14,18,0.82)',
  },
  content: { gap: space.md, paddingHorizontal: space.lg, paddingBottom: space.lg },
  head: { ...layout.row, gap: space.md },
  tile: {
    ...layout.centred,
    width: BUTTON,
    height: BUTTON,
    paddingHorizontal: 4,
    borderWidth: 2,
    borderRadius: radius.md,
    backgroundColor: alpha(VIOLET, 0.12),
  },
  code: { ...type.title, maxWidth: '100%', fontWeight: '800' },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tag: { ...layout.row, gap: 7, maxWidth: '100%', paddingHorizontal: 10, paddingVertical: 7, borderRadius: radius.md },
  tagText: { ...type.small, flexShrink: 1, fontWeight: '700' },
  usual: {
    ...layout.row,
    minHeight: BUTTON,
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: alpha(colors.white, 0.07),
  },
  // In large letters the others move below the first.
  buttons: { ...layout.row, flexWrap: 'wrap', gap: space.md },
  order: {
    ...layout.row,
    flexGrow: 1,
    maxWidth: '100%',
    minHeight: BUTTON,
    justifyContent: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
    backgroundColor: '#f4f4f5',
  },
  orderText: { ...type.heading, flexShrink: 1, color: '#18181b' },
});
