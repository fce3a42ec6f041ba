/*
 * Collects a material request and sends it. `RequestForm` owns the basket and the other choices;
 * search, basket card and quantity sheet receive them as props and report back through callbacks.
 * On sending, the old faults are cleared, `requestBody` builds the input, and `useCreateRequest`
 * either opens the new request or returns the server's messages, which `readFaults` spreads over
 * fields, lines and the banner.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { MaterialRequestPriority, ProductHit } from '@/api/records/operations';
import { KeyboardRoom } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { toast } from '@/services/toastStore';
import { colors, space, type } from '@/ui/theme';
import { Button, Chip, ErrorBanner, Field, FootBar, haptic } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { ChipRow } from '../../core/biz';
import { useBizBranch, useBranches } from '../../core/bizHooks';
import { BasketCard } from './BasketCard';
import { addProduct, type Basket, type BasketLine, changeLine, putBack, requestBody } from './basket';
import { NO_FAULTS, readFaults } from './formFaults';
import { istanbulToday, neededDays } from './neededDays';
import { ProductSearch } from './ProductSearch';
import { QtySheet } from './QtySheet';
import { useCreateRequest } from './useCreateRequest';

const LONGEST_NOTE = 2000;
/**
 * The counter appears only near the limit: nothing at 1800 characters, “1801 / 2000” one later.
 */
const COUNTED_FROM = 1800;

const PRIORITIES: readonly { key: MaterialRequestPriority; label: string }[] = [
  { key: 'normal', label: 'Normal' },
  { key: 'urgent', label: 'Acil' },
];

const UNSENT_REQUEST = {
  title: 'Talep gönderilmedi',
  message: 'Eklediğiniz ürünler ve not silinir.',
  leave: 'Sil ve çık',
};

/**
 * The branch for which goods are asked, at first the one that was selected when the form opened, and the branches among
 * which the user may choose. Whoever may not choose has none: the server knows theirs.
 */
function useAskingBranch() {
  const { data } = useBranches();
  // Read once through `getState`, without a subscription: switching the branch elsewhere in the
  // app does not move a request that has been started.
  const [selected] = useState(useBizBranch.getState().branch);
  const [picked, pick] = useState<number | null>(null);
  const branches = data?.can_switch ? data.branches : [];
  // Set during rendering, not in an effect: React then renders again at once, before the children
  // see a null branch. `picked === null` ends the loop after one round. If the selected branch is
  // not in the list, the first one is taken; the length check guarantees that there is one.
  if (picked === null && branches.length) pick((branches.find(({ id }) => id === selected) ?? branches[0]!).id);
  return { branches, branch: branches.length ? picked : null, pick };
}

export function RequestForm() {
  const [basket, setBasket] = useState<Basket>([]);
  const [priority, setPriority] = useState<MaterialRequestPriority>('normal');
  // Computed once, so the chips keep their dates even if midnight passes while the form is open,
  // and a chosen day still matches its chip.
  const [days] = useState(() => neededDays(istanbulToday()));
  const [neededBy, setNeededBy] = useState<string | null>(null);
  const [notes, setNotes] = useState('');
  // `opening` is the key of the sheet: each opening raises it, which mounts a new sheet that
  // starts from the line's present quantity, even for the same product as before.
  const [edited, setEdited] = useState({ product: 0, visible: false, opening: 0 });
  const [faults, setFaults] = useState(NO_FAULTS);
  const { branches, branch, pick } = useAskingBranch();
  // The basket is needed because the server names lines by their place: “items.1.quantity” is
  // about the second line, and its message is filed under that line's product id.
  const create = useCreateRequest((messages) => setFaults(readFaults(messages, basket)));
  // A note of spaces alone does not count as content. While the request is on its way the guard is
  // off, and `busy` lasts until the form is replaced, so the move to the new request raises no
  // question.
  useLeaveGuard(!create.busy && (basket.length > 0 || notes.trim() !== ''), UNSENT_REQUEST);

  const add = (product: ProductHit) => {
    haptic.light();
    setBasket((now) => addProduct(now, product));
  };
  const remove = (line: BasketLine) => {
    haptic.medium();
    // The place is noted before the line goes, for “Geri al”. By then the basket may have changed,
    // so the undo works on the current one: a line from place 1 returns to place 1, or to the end
    // if fewer lines are left.
    const place = basket.indexOf(line);
    setBasket((now) => now.filter(({ product_id }) => product_id !== line.product_id));
    toast.show({
      kind: 'info',
      title: `${line.name} çıkarıldı`,
      action: { label: 'Geri al', onPress: () => setBasket((now) => putBack(now, line, place)) },
    });
  };
  // Only hides the sheet. Product and `opening` stay, so the sheet keeps its title and text while
  // it closes.
  const closeQty = () => setEdited((now) => ({ ...now, visible: false }));
  const send = () => {
    // Messages of the last attempt would otherwise stand beside input that has been corrected
    // since.
    setFaults(NO_FAULTS);
    create.send(requestBody(basket, { priority, neededBy, notes, branch }));
  };

  return (
    <>
      <KeyboardRoom>
        <PanelScroll contentContainerStyle={styles.content}>
          {faults.others.length > 0 && <ErrorBanner inPage text={faults.others.join('\n')} />}
          {branches.length > 0 && (
            <Choice label="ŞUBE" fault={faults.fields.branch_id}>
              {branches.map(({ id, name }) => (
                <Chip key={id} label={name} active={id === branch} onPress={() => pick(id)} />
              ))}
            </Choice>
          )}
          <View style={styles.part}>
            <Text style={type.label}>ÜRÜN EKLE</Text>
            <ProductSearch branch={branch} basket={basket} onAdd={add} />
          </View>
          <View style={styles.part}>
            <Text style={type.label}>TALEP EDİLENLER{basket.length ? ` (${basket.length})` : ''}</Text>
            <Fault text={faults.fields.items} />
            <BasketCard
              basket={basket}
              faults={faults.lines}
              onChange={(product, change) => setBasket((now) => changeLine(now, product, change))}
              onRemove={remove}
              onEditQty={({ product_id }) =>
                setEdited(({ opening }) => ({ product: product_id, visible: true, opening: opening + 1 }))
              }
            />
          </View>
          <Choice label="ÖNCELİK" fault={faults.fields.priority}>
            {PRIORITIES.map(({ key, label }) => (
              <Chip key={key} label={label} active={key === priority} onPress={() => setPriority(key)} />
            ))}
          </Choice>
          <Choice label="NE ZAMAN LAZIM?" fault={faults.fields.needed_by}>
            <Chip label="Belirtme" active={neededBy === null} onPress={() => setNeededBy(null)} />
            {days.map(({ day, label }) => (
              <Chip key={day} label={label} active={day === neededBy} onPress={() => setNeededBy(day)} />
            ))}
          </Choice>
          <Field
            multiline
            label="Not (isteğe bağlı)"
            value={notes}
            onChangeText={setNotes}
            placeholder="Örn. Akşam servisine yetişmeli"
            maxLength={LONGEST_NOTE}
            error={faults.fields.notes}
            hint={notes.length > COUNTED_FROM ? `${notes.length} / ${LONGEST_NOTE}` : null}
            style={styles.notes}
          />
        </PanelScroll>
        <FootBar room={space.md} style={styles.bar}>
          <Button
            title={basket.length ? `Talebi gönder (${basket.length} kalem)` : 'Talebi gönder'}
            variant={priority === 'urgent' ? 'danger' : 'primary'}
            disabled={basket.length === 0}
            loading={create.busy}
            onPress={send}
          />
        </FootBar>
      </KeyboardRoom>
      <QtySheet
        key={edited.opening}
        visible={edited.visible}
        line={basket.find(({ product_id }) => product_id === edited.product)}
        onClose={closeQty}
        onDone={(qty) => {
          // Goes by product id. If the line has been removed in the meantime, `changeLine` matches
          // nothing and adds nothing.
          setBasket((now) => changeLine(now, edited.product, { qty }));
          closeQty();
        }}
      />
    </>
  );
}

/**
 * A labelled row of chips with the fault of its field below it, shared by branch, priority and
 * date.
 */
const Choice = ({ label, fault, children }: { label: string; fault: string | undefined; children: ReactNode }) => (
  <View style={styles.part}>
    <Text style={type.label}>{label}</Text>
    <ChipRow edge={space.lg} style={styles.chips}>
      {children}
    </ChipRow>
    <Fault text={fault} />
  </View>
);

const Fault = ({ text }: { text: string | undefined }) => (text ? <Text style={styles.fault}>{text}</Text> : null);

const styles = StyleSheet.create({
  content: { gap: space.xl, paddingHorizontal: space.lg, paddingTop: space.sm, paddingBottom: space.xxl },
  part: { gap: space.sm },
  // The row scrolls from one edge of the screen to the other, not only between the page's margins.
  chips: { marginHorizontal: -space.lg },
  notes: { minHeight: 64, textAlignVertical: 'top' },
  fault: { ...type.small, color: colors.dangerText },
  bar: {
    paddingTop: space.md,
    paddingHorizontal: space.lg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
    backgroundColor: colors.bg,
  },
});
