/*
 * Shows the items read from menu photos as editable rows under their categories, and hands the
 * corrected categories on, either to scan more pages or to save. The categories are turned into a
 * review once, on opening, and this state is the only thing that rows change. Each row sends a
 * function from review to review through setReview; the render after it derives the result, the
 * count and the number of missing prices anew. Both buttons pass on that same derived result.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { trUpper } from '@/api/formatters';
import type { ImportCategory } from '@/api/records/restaurant';
import { KeyboardRoom } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { Trash2, TriangleAlert } from '@/ui/icons';
import { PlainInput } from '@/ui/kit/PlainInput';
import { TapShield } from '@/ui/TapShield';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button, FootBar, Header, PlainButton } from '@/ui/uiKit';
import { missingPrices, needsCheck } from './importRules';
import {
  doubt,
  isKnown,
  openReview,
  priced,
  priceField,
  type Review,
  type ReviewRow,
  renamed,
  reviewed,
  without,
} from './review';

/**
 * The input accepts no more characters than this.
 */
const LONGEST_NAME = 255;
/** Least room for both fields, before letters grow. */
const NAME_WIDTH = 126;
/**
 * Multiplied by the font scale, as the name's width is: at a scale of 1.5 the fields ask for 189
 * and 126, and the row wraps once they no longer fit beside each other.
 */
const PRICE_WIDTH = 84;

interface ReviewListProps {
  /**
   * Read on the first render only. Later changes of this prop do not reach the rows, and so cannot
   * overwrite corrections either.
   */
  categories: readonly ImportCategory[];
  /** Names of the categories that the menu already has. */
  existing: readonly string[];
  /**
   * Blocks adding a page and shows the save button as loading; the rows themselves can still be
   * edited.
   */
  saving: boolean;
  /** Back to the camera, with the corrections made so far. */
  onMore(categories: ImportCategory[]): void;
  /**
   * Called only with at least one row left and no price missing, as the button is disabled
   * otherwise.
   */
  onSave(categories: ImportCategory[]): void;
}

/** Everything that has been read, to be corrected before it joins the menu. */
export function ReviewList({ categories, existing, saving, onMore, onSave }: ReviewListProps) {
  // Given as a function, so that the review is built once and not again at every key press.
  const [review, setReview] = useState<Review>(() => openReview(categories));
  // The review in the shape of the categories that came in. It is what the price check looks at
  // and what both callbacks receive, so what is checked is what is saved.
  const result = reviewed(review);
  // Counts the rows still in the review. It goes down by one with each deletion, which gives the
  // tap shield a new key and so mounts it afresh.
  const total = review.reduce((sum, { rows }) => sum + rows.length, 0);
  // A single missing price holds back the whole save; deleting that row is as good as filling it
  // in. Adding another page stays possible meanwhile.
  const missing = missingPrices(result);
  return (
    <View style={layout.fill}>
      <Header title="Menüyü fotoğraftan kur" subtitle="Kontrol et, ekle" />
      <KeyboardRoom>
        <PanelScroll style={layout.fill} contentContainerStyle={styles.list}>
          <Text style={type.small}>
            {total} ürün okundu. Adları ve fiyatları kontrol edin; yanlış olanı düzeltin, istemediğinizi silin.
          </Text>
          {review.map(({ id, category, rows }) => (
            <View key={id} style={styles.category}>
              <Text style={type.label}>
                {[
                  trUpper(category.name_tr),
                  rows.length,
                  isKnown(category, existing) ? 'var olan kategoriye eklenir' : 'yeni kategori',
                ].join(' · ')}
              </Text>
              {rows.map((row) => (
                <ItemForm key={row.id} row={row} onReview={setReview} />
              ))}
            </View>
          ))}
        </PanelScroll>
        {/* The next row moves under the finger when one is deleted. */}
        <TapShield key={total} />
        <FootBar room={space.md} style={styles.footer}>
          {missing > 0 && <Text style={styles.missing}>{missing} ürünün fiyatı eksik</Text>}
          <View style={styles.buttons}>
            <Button
              title="Sayfa ekle"
              variant="secondary"
              disabled={saving}
              onPress={() => onMore(result)}
              style={styles.button}
            />
            <Button
              title={`${total} ürünü ekle`}
              loading={saving}
              disabled={missing > 0 || total === 0}
              onPress={() => onSave(result)}
              style={styles.button}
            />
          </View>
        </FootBar>
      </KeyboardRoom>
    </View>
  );
}

interface ItemFormProps {
  row: ReviewRow;
  /**
   * The state setter itself is passed in here. As each update works on the latest review, two
   * quick changes in different rows both count.
   */
  onReview(update: (review: Review) => Review): void;
}

/**
 * Draws one item with no state of its own: the fields show what the review holds, and every change
 * goes back to it under the row's id. The labels for the price and the delete button contain the
 * name as it is now, so they follow its correction.
 */
function ItemForm({ row, onReview }: ItemFormProps) {
  // The id finds the row in the review. It does not depend on the name, so typing a new name keeps
  // both the row and the focus in its field.
  const { id, item } = row;
  // Follows the phone's text size, so the fields widen with their letters.
  const { fontScale } = useWindowDimensions();
  // Worked out again from the current item at each render. It decides both the tinted card and the
  // line with the reason, so the two appear and vanish together.
  const unsure = needsCheck(item);
  return (
    <View style={[styles.item, unsure && styles.unsure]}>
      <View style={[styles.name, { flexBasis: NAME_WIDTH * fontScale }]}>
        <PlainInput
          value={item.name_tr}
          onChangeText={(text) => onReview((review) => renamed(review, id, text))}
          maxLength={LONGEST_NAME}
          aria-label="Ürün adı"
          style={styles.field}
        />
        {unsure && (
          <View style={styles.doubt}>
            <TriangleAlert size={14} color={colors.warning} />
            <Text style={styles.doubtText}>{doubt(item)}</Text>
          </View>
        )}
      </View>
      <PlainInput
        value={priceField(row)}
        onChangeText={(text) => onReview((review) => priced(review, id, text))}
        keyboardType="decimal-pad"
        placeholder="₺"
        placeholderTextColor={colors.textSubtle}
        aria-label={`${item.name_tr} fiyatı`}
        style={[styles.field, styles.price, { flexBasis: PRICE_WIDTH * fontScale }]}
      />
      <PlainButton
        aria-label={`${item.name_tr} sil`}
        hitSlop={8}
        onPress={() => onReview((review) => without(review, id))}
        style={styles.remove}
        fade={0.6}
      >
        <Trash2 size={19} color={colors.textMuted} />
      </PlainButton>
    </View>
  );
}

/**
 * The name takes the spare width while the price keeps to its basis. When the price and the delete
 * button wrap below the name, justifyContent holds them at the right. The buttons in the footer
 * share a line in the same way and wrap if their titles grow too long.
 */
const styles = StyleSheet.create({
  list: { gap: space.lg, padding: space.lg },
  category: { gap: space.sm },
  item: {
    ...layout.row,
    ...layout.card,
    // In large letters the price gets a line of its own.
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space.sm,
    padding: space.sm,
    borderRadius: radius.md,
  },
  unsure: { borderColor: alpha(colors.warning, 0.5), backgroundColor: colors.warningSoft },
  name: { flexGrow: 1, flexShrink: 1, gap: 4 },
  field: {
    minHeight: 44,
    paddingHorizontal: space.sm,
    paddingVertical: space.sm,
    borderRadius: radius.sm,
    backgroundColor: colors.surface2,
  },
  price: { flexGrow: 0, flexShrink: 1, textAlign: 'right' },
  doubt: { ...layout.row, gap: 6, paddingHorizontal: space.xs },
  doubtText: { ...type.caption, flexShrink: 1, color: colors.warningText },
  remove: { ...layout.centred, width: 40, height: 44 },
  footer: {
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingTop: space.md,
    borderTopWidth: 1,
    borderTopColor: colors.border,
  },
  missing: { ...type.small, color: colors.warningText, textAlign: 'center' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  button: { flexGrow: 1 },
});
