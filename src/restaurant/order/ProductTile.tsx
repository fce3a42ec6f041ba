import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/api/formatters';
import type { CatalogProduct } from '@/api/records/restaurant';
import { useAccent } from '@/ui/accent';
import { alpha, colors, layout, radius, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';
import { productLabel } from './PickerList';
import { ProductArt } from './ProductArt';

/** The product list has the names in any size. */
const MOST_LETTERS = 1.6;
/** How the name of half a portion ends. */
const HALF = ' (yarım)';

interface ProductTileProps {
  product: CatalogProduct;
  category: string;
  qty: number | undefined;
  onPress(product: CatalogProduct): void;
  onLongPress(product: CatalogProduct): void;
}

export function ProductTile({ product, category, qty, onPress, onLongPress }: ProductTileProps) {
  const accent = useAccent();
  const { name, price, imageUrl } = product;
  const isHalf = name.endsWith(HALF);
  return (
    <PlainButton
      onPress={() => onPress(product)}
      onLongPress={() => onLongPress(product)}
      accessibilityLabel={productLabel(product, qty)}
      accessibilityHint="Basılı tutarak not ve seçenek ekleyebilirsiniz"
      style={[styles.tile, qty ? { borderColor: accent, backgroundColor: alpha(accent, 0.14) } : null]}
      fade={0.7}
    >
      <ProductArt name={name} category={category} imageUrl={imageUrl} />
      <View style={styles.names}>
        <Text numberOfLines={isHalf ? 1 : 2} maxFontSizeMultiplier={MOST_LETTERS} style={styles.name}>
          {isHalf ? name.slice(0, -HALF.length) : name}
        </Text>
        {/* At the end of a long name it would be cut off, and the tile would look like the whole portion's. */}
        {isHalf && (
          <Text numberOfLines={1} maxFontSizeMultiplier={MOST_LETTERS} style={styles.name}>
            {HALF.trim()}
          </Text>
        )}
      </View>
      <Text numberOfLines={1} maxFontSizeMultiplier={MOST_LETTERS} style={styles.price}>
        {formatNumber(price)} ₺
      </Text>
      {qty ? (
        <View style={[styles.badge, { backgroundColor: accent }]}>
          <Text maxFontSizeMultiplier={1.3} style={[styles.qty, { color: textOn(accent) }]}>
            {qtyText(qty)}
          </Text>
        </View>
      ) : null}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    gap: 4,
    padding: 6,
    paddingBottom: 8,
    borderRadius: radius.lg,
    borderWidth: 1.5,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    // In a browser a long press would select the text.
    userSelect: 'none',
  },
  names: { flexGrow: 1, marginTop: 2 },
  name: { ...type.small, color: colors.text, fontWeight: '600', textAlign: 'center' },
  price: { ...type.small, textAlign: 'center' },
  badge: {
    ...layout.centred,
    position: 'absolute',
    top: -5,
    right: -5,
    minWidth: 26,
    height: 26,
    paddingHorizontal: 6,
    borderRadius: radius.pill,
    borderWidth: 2,
    borderColor: colors.bg,
  },
  qty: { ...type.count, fontSize: 13 },
});
