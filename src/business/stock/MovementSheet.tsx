/*
 * Lets the user enter a quantity and a reason for one kind of stock movement, and switch the kind
 * while entering. The typed text, the reason and the chosen kind are local state; the value and
 * its caption are derived from them on each render by the entry rules. Saving checks the reason,
 * closes the sheet and then hands the movement over to be written. The parent opens the sheet by
 * passing an item and closes it by passing null.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatQty, inOneLine } from '@/api/formatters';
import type { StockItemDetail, StockMoveType } from '@/api/records/operations';
import { alpha, colors, layout, radius, space, type as text } from '@/ui/theme';
import { Chip, Field, haptic } from '@/ui/uiKit';
import { NumericKeypad, QtyDisplay, Sheet } from '../core/biz';
import { EntryFooter } from './EntryFooter';
import { moveEntry, REASON_MAX, REASONS, reasonAfterSwitch, reasonFault } from './entryRules';
import { MOVE_TYPES } from './moveTypes';
import { useIsStockBusy } from './stockBusy';
import { qtyDecimals } from './stockRules';
import { saveMovement } from './stockWrites';
import { UnsavedNote } from './UnsavedNote';
import { forgetUnsaved } from './unsaved';

/**
 * Keyed by movement type, so a type added to StockMoveType does not compile until it has its words
 * here.
 */
const WORDS: Record<StockMoveType, { reason: string; example: string; note: string }> = {
  in: { reason: 'NEDEN (İSTEĞE BAĞLI)', example: 'Örn. İrsaliye no', note: 'Giriş, stok miktarına eklenir.' },
  out: {
    reason: 'NEDEN',
    example: 'Örn. Kadıköy şubesine',
    note: 'Çıkış, nedeniyle birlikte stoktan düşülür.',
  },
  waste: {
    reason: 'NEDEN',
    example: 'Örn. Buzdolabı arızası',
    note: 'Fire, “Zayi: neden” notuyla stoktan düşülür.',
  },
};

interface MovementSheetProps {
  /**
   * Null hides the sheet. Otherwise `type` is the kind the sheet starts with, and the user may
   * leave it.
   */
  of: (StockItemDetail & { type: StockMoveType }) | null;
  onClose: () => void;
}

/** Takes how much of an item came, went or was thrown away, and why. */
export function MovementSheet({ of, onClose }: MovementSheetProps) {
  // Null means that no tab was tapped yet and the kind from the props holds. Keeping only the
  // user's choice spares copying the prop into state, which would go stale at the next opening.
  const [picked, setPicked] = useState<StockMoveType | null>(null);
  const [typed, setTyped] = useState('');
  const [reason, setReason] = useState('');
  const [fault, setFault] = useState<string | null>(null);
  // Hooks must run in the same order on each render, so this one stands before the early return
  // and has to cope with a null `of`.
  const busy = useIsStockBusy(of?.branch.id, of?.item.id);
  if (!of) return <Sheet visible={false} onClose={onClose} />;

  const { branch, item } = of;
  const type = picked ?? of.type;
  // A null value means that the text cannot be saved, and it disables the button. With 3 kg in
  // stock and "5" typed for "out", the value stays 5 while the caption shows the balance stopping
  // at 0.
  const { value, caption } = moveEntry(typed, type, item);
  const words = WORDS[type];
  // Shared by typing, presets, switching and closing, so a fault never outlasts the reason it was
  // about.
  const changeReason = (next: string) => {
    setReason(next);
    setFault(null);
  };
  // The parent keeps this component mounted while it is hidden, so the entry must be emptied by
  // hand or it would show up for the next item. Closing also drops the item's unsaved record,
  // whether or not anything was saved.
  const close = () => {
    setPicked(null);
    setTyped('');
    changeReason('');
    forgetUnsaved(branch.id, item.id);
    onClose();
  };
  // Leaving at once for the current tab matters: going on would run reasonAfterSwitch and drop a
  // chosen preset. On a real switch a preset of the old kind goes, such as "İkram" of "out", while
  // free text like "Düğün" stays.
  const switchTo = (next: StockMoveType) => {
    if (next === type) return;
    haptic.select();
    changeReason(reasonAfterSwitch(reason, type));
    setPicked(next);
  };
  const save = () => {
    if (value === null || busy) return;
    // The reason is checked only here, so the user sees no fault before trying to save. The sheet
    // then stays open with the entry intact.
    const wrong = reasonFault(type, reason);
    if (wrong) {
      haptic.error();
      setFault(wrong);
      return;
    }
    // Closing comes first because it forgets the item's unsaved record, which must not happen
    // after the new write has begun. The state it empties does no harm below: type, value and
    // reason are constants of this render.
    close();
    saveMovement(of, type, value, reason.trim());
  };

  return (
    <Sheet
      visible
      title={item.name}
      subtitle={inOneLine(branch.name, `Şu an: ${formatQty(item.quantity, item.unit)}`)}
      onClose={close}
      footer={<EntryFooter busy={busy} disabled={value === null} onSave={save} />}
    >
      <View role="tablist" style={styles.types}>
        {MOVE_TYPES.map(({ type: one, label, Icon, tone }) => (
          <Pressable
            key={one}
            role="tab"
            aria-selected={one === type}
            onPress={() => switchTo(one)}
            style={[styles.type, one === type && { backgroundColor: alpha(tone, 0.16), borderColor: alpha(tone, 0.5) }]}
          >
            <Icon size={17} color={one === type ? tone : colors.textMuted} />
            <Text style={[styles.typeName, one === type && { color: tone }]}>{label}</Text>
          </Pressable>
        ))}
      </View>
      <QtyDisplay value={typed} unit={item.unit} caption={caption} />
      <UnsavedNote {...of} />
      <NumericKeypad value={typed} onChange={setTyped} decimals={qtyDecimals(item.unit)} />
      <Text style={styles.label}>{words.reason}</Text>
      <View role="tablist" style={styles.reasons}>
        {REASONS[type].map((preset) => {
          // Compared without outer spaces, so a preset typed by hand with a trailing space lights
          // up too. Tapping the active one clears the reason.
          const active = preset === reason.trim();
          return (
            <Chip key={preset} label={preset} active={active} onPress={() => changeReason(active ? '' : preset)} />
          );
        })}
      </View>
      <Field
        value={reason}
        onChangeText={changeReason}
        placeholder={words.example}
        aria-label="Neden"
        maxLength={REASON_MAX}
        returnKeyType="done"
        error={fault}
      />
      <Text style={styles.note}>{words.note}</Text>
    </Sheet>
  );
}

/**
 * `text` is the theme's `type`, renamed on import because `type` means the kind of movement in
 * this component.
 */
const styles = StyleSheet.create({
  types: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, paddingBottom: space.md },
  type: {
    ...layout.row,
    flexGrow: 1,
    justifyContent: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface2,
  },
  typeName: { ...text.small, fontWeight: '700' },
  label: { ...text.label, paddingTop: space.lg, paddingBottom: space.sm },
  reasons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, paddingBottom: space.md },
  note: {
    ...text.small,
    marginTop: space.md,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
});
