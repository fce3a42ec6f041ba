import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { CatalogProduct } from '@/api/records/restaurant';
import { layout, space, type } from '@/ui/theme';
import { ErrorBanner } from '@/ui/uiKit';
import type { WaiterMenu } from '../core/catalogRules';
import { CategoryChips } from './CategoryChips';
import { ProductGrid } from './ProductGrid';

interface TableMenuProps {
  menu: WaiterMenu | undefined;
  loading: boolean;
  error: string | null;
  onRetry(): void;
  inCart: ReadonlyMap<string, number>;
  onPress(product: CatalogProduct): void;
  onLongPress(product: CatalogProduct): void;
}

/** The menu, one category at a time. */
export function TableMenu({ menu, loading, error, onRetry, ...grid }: TableMenuProps) {
  const [category, setCategory] = useState<string | null>(null);
  const { categories = [], products = [] } = menu ?? {};
  const selected = categories.find(({ id }) => id === category) ?? categories[0];
  const shown = selected ? products.filter(({ categoryId }) => categoryId === selected.id) : products;
  const names = new Map(categories.map(({ id, name }) => [id, name]));
  return (
    <View style={layout.fill}>
      {categories.length > 0 && (
        <CategoryChips categories={categories} selected={selected} count={shown.length} onSelect={setCategory} />
      )}
      {loading && <Text style={styles.loading}>Menü yükleniyor…</Text>}
      {error && !menu && <ErrorBanner text={error} onRetry={onRetry} />}
      <ProductGrid
        // Another category begins at its top.
        key={selected?.id}
        products={shown}
        categoryOf={({ categoryId }) => names.get(categoryId) ?? ''}
        {...grid}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  loading: { ...type.small, textAlign: 'center', padding: space.lg },
});
