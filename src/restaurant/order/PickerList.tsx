import { StyleSheet, Text, View } from 'react-native';
import { formatMoney, searchKey } from '@/api/formatters';
import type { CatalogProduct, WaiterCatalog } from '@/api/records/restaurant';
import { ChipRow, SearchField } from '@/business/core/biz';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Plus } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { Button, Chip, EmptyLine, haptic, PlainButton } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';
import { lineOf, type NewLine } from '../core/cartRules';
import type { GroupsOf } from '../core/optionRules';

interface ListHeadProps {
  error: string | null;
  categories: WaiterCatalog['categories'];
  search: string;
  onSearch(text: string): void;
  category: string | null;
  onCategory(id: string | null): void;
}

export const ListHead = ({ error, categories, search, onSearch, category, onCategory }: ListHeadProps) => (
  <View style={styles.head}>
    {error && (
      <Text role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
        {error}
      </Text>
    )}
    <View style={styles.search}>
      <SearchField value={search} onChangeText={onSearch} placeholder="Ürün ara" />
    </View>
    <ChipRow>
      <Chip label="Tümü" active={category === null} onPress={() => onCategory(null)} />
      {categories.map(({ id, name }) => (
        <Chip key={id} label={name} active={category === id} onPress={() => onCategory(id)} />
      ))}
    </ChipRow>
  </View>
);

interface ProductListProps {
  loading: boolean;
  products: CatalogProduct[];
  search: string;
  category: string | null;
  groupsOf: GroupsOf;
  inCart: ReadonlyMap<string, number>;
  onAdd(line: NewLine): void;
  onOpen(product: CatalogProduct): void;
}

export function ProductList({
  products,
  search,
  category,
  loading,
  groupsOf,
  inCart,
  onAdd,
  onOpen,
}: ProductListProps) {
  // The folded names are kept from letter to letter.
  const names = products.map(({ name }) => searchKey(name));
  const wanted = searchKey(search.trim());
  const shown = products.filter(
    ({ categoryId }, index) => (category === null || categoryId === category) && names[index]!.includes(wanted),
  );
  const press = (product: CatalogProduct) => {
    if (groupsOf(product).length) onOpen(product);
    else onAdd(lineOf(product, []));
  };
  const hold = (product: CatalogProduct) => {
    haptic.light();
    onOpen(product);
  };
  return (
    <List
      {...searchedList}
      data={shown}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => (
        <ProductRow product={item} qty={inCart.get(item.id)} onPress={press} onLongPress={hold} />
      )}
      ListHeaderComponent={loading ? <Text style={styles.notice}>Menü yükleniyor…</Text> : null}
      ListEmptyComponent={loading ? null : <EmptyLine text="Ürün bulunamadı." />}
      contentContainerStyle={styles.list}
    />
  );
}

interface ProductRowProps {
  product: CatalogProduct;
  qty: number | undefined;
  onPress(product: CatalogProduct): void;
  onLongPress(product: CatalogProduct): void;
}

function ProductRow({ product, qty, onPress, onLongPress }: ProductRowProps) {
  const accent = useAccent();
  const { name, price, combo, groups } = product;
  const kind = combo ? 'Menü' : groups?.length ? 'Seçenekli' : null;
  return (
    <PlainButton
      onPress={() => onPress(product)}
      onLongPress={() => onLongPress(product)}
      accessibilityLabel={productLabel(product, qty)}
      accessibilityHint="Basılı tutarak not ekleyebilirsiniz"
      style={styles.row}
      fade={0.6}
    >
      <View style={styles.name}>
        <Text style={type.bodyStrong}>{name}</Text>
        {kind && <Text style={type.caption}>{kind}</Text>}
      </View>
      <View style={styles.end}>
        <Text style={[type.number, { color: accent }]}>{formatMoney(price)}</Text>
        {qty ? (
          <View style={[styles.mark, { backgroundColor: accent }]}>
            <Text maxFontSizeMultiplier={1.3} style={[styles.qty, { color: textOn(accent) }]}>
              {qtyText(qty)}
            </Text>
          </View>
        ) : (
          <View style={[styles.mark, styles.none]}>
            <Plus size={18} color={colors.textMuted} />
          </View>
        )}
      </View>
    </PlainButton>
  );
}

export const productLabel = ({ name, price }: CatalogProduct, qty: number | undefined): string =>
  [name, formatMoney(price), ...(qty ? [`sepette ${qtyText(qty)}`] : [])].join(', ');

interface ListFooterProps {
  cartCount: number;
  cartTotal: number;
  onClose(): void;
}

export function ListFooter({ cartCount, cartTotal, onClose }: ListFooterProps) {
  const accent = useAccent();
  // In large letters the sum goes to the next line whole, not its sign alone.
  const total = formatMoney(cartTotal).replace(' ', '\u00a0');
  return (
    <View style={styles.footer}>
      <Text style={[type.body, styles.sum]}>
        Sepet: {qtyText(cartCount)} ürün · <Text style={{ color: accent }}>{total}</Text>
      </Text>
      <Button title="Tamam" size="md" onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.sm, paddingBottom: space.sm },
  error: { ...type.small, color: colors.dangerText, paddingHorizontal: space.lg },
  search: { paddingHorizontal: space.lg },
  list: { paddingHorizontal: space.lg, paddingBottom: space.sm },
  notice: { ...type.small, paddingVertical: space.lg, textAlign: 'center' },
  row: {
    ...layout.row,
    minHeight: 60,
    // In large letters the price gets a line of its own.
    flexWrap: 'wrap',
    gap: space.md,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
    // In a browser a long press would select the text.
    userSelect: 'none',
  },
  name: { flexGrow: 1, flexBasis: 150 },
  end: { ...layout.row, gap: space.md, marginLeft: 'auto' },
  mark: { ...layout.centred, minWidth: 32, height: 32, paddingHorizontal: 6, borderRadius: radius.pill },
  none: { backgroundColor: colors.surface3 },
  qty: { ...type.count, fontSize: 14 },
  footer: { ...layout.row, flexWrap: 'wrap', gap: space.md, paddingHorizontal: space.lg, paddingTop: space.md },
  sum: { flexGrow: 1, flexBasis: 160 },
});
