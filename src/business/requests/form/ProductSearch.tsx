/*
 * Searches products while the user types and shows them as rows that can be tapped into the
 * basket. The trimmed text is held back by a short pause and then becomes the query of `Results`,
 * which fetches the products and chooses between rows, a note, an error and loading bars. A tap
 * goes up through `onAdd`; the basket comes back down as a prop and only decides which rows show
 * an amount. Nothing here changes the basket itself.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { formatQty, inOneLine } from '@/api/formatters';
import type { ProductHit } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { useAccent } from '@/ui/accent';
import { Check, PackageSearch, Plus } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button, PlainButton, Skeleton } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { Card, SearchField, ToneChip } from '../../core/biz';
import { bizKeys } from '../../core/bizKeys';
import { keepWithinTenant } from '../../core/keepWithinTenant';
import { stockChip } from '../requestModel';
import type { Basket } from './basket';

const SEARCH_PAUSE_MS = 300;
/**
 * Sent with the search as its limit and compared with the length of the answer: a list of 20 rows
 * is taken as one that may go on, so the hint to search by name appears below it.
 */
const MOST = 20;

interface ProductSearchProps {
  branch: number | null;
  basket: Basket;
  onAdd: (product: ProductHit) => void;
}

/** Finds products by name or barcode, or lists them all. */
export function ProductSearch({ branch, basket, onAdd }: ProductSearchProps) {
  const [typed, setTyped] = useState('');
  // Kept while text is typed, although its button is hidden then: clearing the field brings the
  // full list back if it was open before.
  const [listsAll, setListsAll] = useState(false);
  const text = typed.trim();
  // Typing “un” quickly gives one search for “un” and none for “u”, as `q` follows 300 ms after
  // the last change.
  const q = useDebounced(text, SEARCH_PAUSE_MS);
  return (
    <>
      <SearchField value={typed} onChangeText={setTyped} placeholder="Ürün adı ya da barkod" />
      {text === '' && (
        <PlainButton hitSlop={10} onPress={() => setListsAll(!listsAll)} style={styles.link}>
          <Text style={styles.linkText}>{listsAll ? 'Listeyi gizle' : 'Tüm ürünleri listele'}</Text>
        </PlainButton>
      )}
      {(text !== '' || listsAll) && (
        // An empty `q` asks for all products. Right after the first letter it is still empty, though nobody wants them.
        <Results q={q} ready={q !== '' || text === ''} branch={branch} basket={basket} onAdd={onAdd} />
      )}
    </>
  );
}

interface ResultsProps extends ProductSearchProps {
  q: string;
  ready: boolean;
}

function Results({ q, ready, branch, basket, onAdd }: ResultsProps) {
  const accent = useAccent();
  const tenant = useSession((session) => session.tenantOverride);
  // With `ready` false nothing is fetched. Unless the cache or the text before offers products,
  // there is then neither data nor error, and the bars are drawn. The key holds text, branch and
  // tenant, so a change of any of them leads to an entry of its own.
  const { data, error, isPlaceholderData, refetch } = useQuery({
    queryKey: bizKeys.products(q, branch, tenant),
    queryFn: () => getApi().searchProducts(q, branch, MOST),
    placeholderData: keepWithinTenant(tenant),
    enabled: ready,
  });
  // The products are still those of the text before. That it found none says nothing about this one.
  const products = isPlaceholderData && !data?.products.length ? undefined : data?.products;
  // Undefined products mean that there is no answer to show yet, an empty array that nothing was
  // found. The error also asks for `!products`, so a failed refetch leaves the rows that are
  // already there in place. Rows of the text before are dimmed until the new answer arrives.
  return (
    <Card style={[styles.results, isPlaceholderData && products && styles.previous]}>
      {products?.map((product, index) => (
        <ProductRow
          key={product.id}
          product={product}
          first={index === 0}
          chosen={basket.find((line) => line.product_id === product.id)?.qty}
          accent={accent}
          onAdd={onAdd}
        />
      ))}
      {products?.length === MOST && (
        <Text style={[styles.noteText, styles.edge, styles.more]}>
          İlk {MOST} ürün gösteriliyor. Diğerlerini adıyla ya da barkoduyla arayın.
        </Text>
      )}
      {products?.length === 0 && (
        <View style={styles.note}>
          <PackageSearch size={26} color={colors.textMuted} />
          <Text style={styles.noteText}>{q ? `“${q}” için ürün bulunamadı.` : 'Ürün bulunamadı.'}</Text>
        </View>
      )}
      {!products && error && (
        <View style={styles.note}>
          <Text style={styles.noteText}>{errorMessage(error)}</Text>
          <Button title="Yeniden dene" size="md" variant="secondary" onPress={() => void refetch()} />
        </View>
      )}
      {!products &&
        !error &&
        [58, 44, 66].map((width) => <Skeleton key={width} width={`${width}%`} height={16} style={styles.bar} />)}
    </Card>
  );
}

interface ProductRowProps {
  product: ProductHit;
  first: boolean;
  /** How much of the product is in the basket. */
  chosen: number | undefined;
  accent: string;
  onAdd: (product: ProductHit) => void;
}

function ProductRow({ product, first, chosen, accent, onAdd }: ProductRowProps) {
  const { name, category, unit, stock } = product;
  const chip = stockChip(stock, unit);
  const facts = inOneLine(category, unit);
  // Compared with undefined because that is what the basket gives for a product without a line. A
  // null amount then means “not in the basket”, both for the label and for the badge.
  const amount = chosen === undefined ? null : formatQty(chosen, unit);
  // A chosen row can still be tapped: `addProduct` then raises its quantity, so a second tap turns
  // 1 into 2.
  return (
    <PlainButton
      aria-label={amount === null ? `${name} ekle` : `${name} ekle, sepette ${amount}`}
      onPress={() => onAdd(product)}
      style={[styles.product, !first && styles.edge]}
      fade={0.7}
    >
      <View style={styles.texts}>
        <Text numberOfLines={2} style={type.bodyStrong}>
          {name}
        </Text>
        <View style={styles.facts}>
          {facts ? <Text style={type.caption}>{facts}</Text> : null}
          {chip && <ToneChip {...chip} />}
        </View>
      </View>
      {amount === null ? (
        <View style={styles.plus}>
          <Plus size={18} color={colors.text} />
        </View>
      ) : (
        <View style={[styles.chosen, { backgroundColor: alpha(accent, 0.2) }]}>
          <Check size={15} color={accent} />
          <Text style={styles.amount}>{amount}</Text>
        </View>
      )}
    </PlainButton>
  );
}

/**
 * `texts` starts from a width of 150 and grows. Where the badge no longer fits beside it,
 * `flexWrap` moves the badge to the next line.
 */
const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', paddingVertical: 4 },
  linkText: { ...type.small, fontWeight: '600', color: colors.link },
  results: { gap: 0, paddingVertical: space.xs },
  previous: { opacity: 0.6 },
  product: { ...layout.row, flexWrap: 'wrap', gap: space.md, paddingVertical: space.md },
  edge: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  texts: { flexGrow: 1, flexBasis: 150, gap: 4 },
  facts: { ...layout.row, flexWrap: 'wrap', gap: 6 },
  plus: { ...layout.centred, width: 36, height: 36, borderRadius: 18, backgroundColor: colors.surface3 },
  chosen: { ...layout.row, gap: 5, minHeight: 36, paddingHorizontal: space.md, borderRadius: radius.pill },
  amount: { ...type.small, fontWeight: '700', color: colors.text },
  note: { alignItems: 'center', gap: space.sm, paddingVertical: space.lg },
  noteText: { ...type.small, textAlign: 'center' },
  more: { paddingVertical: space.md },
  bar: { marginVertical: 14 },
});
