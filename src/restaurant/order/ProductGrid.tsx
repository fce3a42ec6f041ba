import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CatalogProduct } from '@/api/records/restaurant';
import { List } from '@/platform/list';
import { layout, space } from '@/ui/theme';
import { inRows } from '../core/inRows';
import { ProductTile } from './ProductTile';

/** With less room for letters, the names of three tiles would break inside their words. */
const WIDTH_FOR_THREE = 300;

interface ProductGridProps {
  products: CatalogProduct[];
  /** The name of a product's category. */
  categoryOf(product: CatalogProduct): string;
  inCart: ReadonlyMap<string, number>;
  onPress(product: CatalogProduct): void;
  onLongPress(product: CatalogProduct): void;
}

export function ProductGrid({ products, categoryOf, inCart, onPress, onLongPress }: ProductGridProps) {
  const { width, fontScale } = useWindowDimensions();
  const columns = width / fontScale < WIDTH_FOR_THREE ? 2 : 3;
  return (
    <List
      data={inRows(products, columns)}
      keyExtractor={([first]) => first!.id}
      renderItem={({ item: row }) => (
        <View style={styles.row}>
          {Array.from({ length: columns }, (_, place) => {
            const product = row[place];
            return (
              <View key={place} style={layout.fill}>
                {product && (
                  <ProductTile
                    key={product.id}
                    product={product}
                    category={categoryOf(product)}
                    qty={inCart.get(product.id)}
                    onPress={onPress}
                    onLongPress={onLongPress}
                  />
                )}
              </View>
            );
          })}
        </View>
      )}
      contentContainerStyle={styles.content}
    />
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: space.lg },
  row: { flexDirection: 'row', gap: space.sm, paddingHorizontal: space.md, paddingTop: space.sm },
});
