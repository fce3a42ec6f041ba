/*
 * Draws the bar that closes an order: notices on top, and beneath them the voice button next to a
 * block with the cart and the send button. It keeps no state; what it shows comes from its props,
 * the window and the accent. The notices do not exclude one another, so several can stand there at
 * once. Taps and voice answers leave through the callbacks, and sending itself happens in the
 * parent.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatMoney, formatNumber } from '@/api/formatters';
import type { VoiceOrderAnswer } from '@/api/records/restaurant';
import { useAccent } from '@/ui/accent';
import { BellRing, TriangleAlert } from '@/ui/icons';
import { alpha, colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';
import { VoiceOrderButton } from '../voice/VoiceOrder';
import type { TableCart } from './useTableCart';

const VOICE_ACCENT = '#a78bfa';
/**
 * Also the least height of the block beside the voice button, so that the two match while the
 * block has one row.
 */
const VOICE_SIZE = 58;
/** Of the phone's width, what frames and gaps take, and what the letters of "12", "1.250 ₺" and the button need. */
const FRAMES = 148;
/**
 * Only this part is multiplied by the font scale. A window 360 wide leaves 360 - 148 = 212, which
 * is enough for 183 at scale 1, but not for 219.6 at scale 1.2, where the cart and the send button
 * take a row each.
 */
const LETTERS = 183;

interface OrderBarProps {
  branch: number | null;
  cart: TableCart;
  /**
   * While true, the send button is disabled and says "Gönderiliyor…", so a second tap cannot send
   * again.
   */
  sending: boolean;
  /** Nobody knows whether the last order arrived. */
  unknown: boolean;
  /** How many orders the kitchen has ready for this table. */
  ready: number;
  /** Names of what the kitchen no longer has. */
  soldOut: string[];
  onSend(): void;
  /**
   * Called by the cart button and by the sold-out notice, since both lead to where dishes are
   * taken out.
   */
  onCart(): void;
  onReady(): void;
  /**
   * Handed to the voice button as it is; the bar does not look at the answer.
   */
  onVoice(answer: VoiceOrderAnswer): void;
}

/** Everything that ends an order, where a thumb reaches it. */
export function OrderBar(props: OrderBarProps) {
  const { branch, cart, sending, unknown, ready, soldOut, onSend, onCart, onReady, onVoice } = props;
  const { bottom } = useSafeAreaInsets();
  const { width, fontScale } = useWindowDimensions();
  const accent = useAccent();
  // Chosen to suit the accent it is written on. Faint tints of it also make the cart button and
  // the count stand out from the block.
  const ink = textOn(accent);
  // An empty cart also hides the notice about an order of unknown fate, because there is nothing
  // to send again.
  const empty = cart.lines.length === 0;
  // Applies to sending and to the dimmed look. The cart button is disabled by an empty cart alone,
  // so the cart can still be opened while an order is on its way.
  const unusable = empty || sending;
  // Decided once: a growing sum must not push the button into a second row while dishes are tapped.
  const ownRow = width - FRAMES < LETTERS * fontScale && styles.ownRow;
  return (
    <View style={[styles.bar, { paddingBottom: bottom + space.md }]}>
      {ready > 0 && (
        <PlainButton onPress={onReady} style={[styles.notice, styles.ready]} fade={0.6}>
          <BellRing size={18} color={colors.success} />
          <Text style={[styles.noticeText, styles.readyText]}>{ready} sipariş hazır, masaya götürün</Text>
        </PlainButton>
      )}
      {unknown && !empty && (
        <View role="status" accessibilityLiveRegion="polite" style={styles.notice}>
          <TriangleAlert size={18} color={colors.warningText} />
          <Text style={styles.noticeText}>Siparişin ulaştığı belli değil. Yeniden gönderin: iki kez hazırlanmaz.</Text>
        </View>
      )}
      {soldOut.length > 0 && (
        <PlainButton onPress={onCart} style={styles.notice} fade={0.6}>
          <TriangleAlert size={18} color={colors.warningText} />
          <Text style={styles.noticeText}>{soldOut.join(', ')} bitti. Dokunun, sepetten çıkarın.</Text>
        </PlainButton>
      )}
      <View style={styles.row}>
        <VoiceOrderButton branch={branch} onResult={onVoice} accent={VOICE_ACCENT} size={VOICE_SIZE} solid />
        <View style={[styles.block, { backgroundColor: accent }, unusable && styles.dimmed]}>
          <PlainButton
            onPress={onCart}
            disabled={empty}
            aria-label={`Sepet: ${qtyText(cart.count)} ürün, ${formatMoney(cart.total)}. Düzenle`}
            style={[styles.pill, { backgroundColor: alpha(ink, 0.16) }, ownRow]}
            fade={0.6}
          >
            {/* Apart from the sum: "2 270 ₺" would be read as more than two thousand. */}
            <Text maxFontSizeMultiplier={1.5} style={[styles.count, { color: ink, backgroundColor: alpha(ink, 0.2) }]}>
              {qtyText(cart.count)}
            </Text>
            <Text maxFontSizeMultiplier={1.5} style={[styles.total, { color: ink }]}>
              {formatNumber(cart.total)} ₺
            </Text>
          </PlainButton>
          <PlainButton
            onPress={onSend}
            disabled={unusable}
            aria-busy={sending}
            style={[styles.send, ownRow]}
            fade={0.6}
          >
            <Text maxFontSizeMultiplier={1.5} style={[styles.sendText, { color: ink }]}>
              {sending ? 'Gönderiliyor…' : 'Mutfağa gönder'}
            </Text>
          </PlainButton>
        </View>
      </View>
    </View>
  );
}

/**
 * The full basis of ownRow works together with flexWrap on the block: each button then fills a
 * line, one above the other. Where there is room the style is false, which React Native ignores,
 * and send grows into the width the cart button leaves. The count hides its overflow so that its
 * background keeps to the round corners on iOS too.
 */
const styles = StyleSheet.create({
  bar: {
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingTop: space.md,
    borderTopWidth: 1,
    borderTopColor: colors.border,
    backgroundColor: colors.bgElevated,
  },
  notice: {
    ...layout.row,
    gap: space.sm,
    minHeight: 44,
    padding: space.sm,
    borderRadius: radius.md,
    backgroundColor: colors.warningSoft,
  },
  noticeText: { ...type.small, flex: 1, color: colors.warningText },
  ready: { backgroundColor: colors.successSoft },
  readyText: { color: colors.success, fontWeight: '700' },
  row: { ...layout.row, gap: space.md },
  block: { ...layout.row, flex: 1, minHeight: VOICE_SIZE, flexWrap: 'wrap', padding: 6, borderRadius: 20 },
  dimmed: { opacity: 0.5 },
  pill: {
    ...layout.row,
    minHeight: 46,
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: space.sm,
    borderRadius: radius.md,
  },
  total: { ...type.number, fontSize: 15 },
  count: {
    ...type.number,
    minWidth: 22,
    paddingHorizontal: 6,
    fontSize: 13,
    textAlign: 'center',
    borderRadius: 11,
    overflow: 'hidden',
  },
  send: { ...layout.centred, flexGrow: 1, minHeight: 46, paddingHorizontal: space.xs },
  ownRow: { flexBasis: '100%' },
  sendText: { ...type.heading, fontSize: 16 },
});
