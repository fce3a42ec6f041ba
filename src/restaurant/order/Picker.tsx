import { useState } from 'react';
import type { CatalogProduct, WaiterCatalog } from '@/api/records/restaurant';
import { Sheet } from '@/business/core/biz';
import type { CartLine, NewLine } from '../core/cartRules';
import { defaultOptions, type GroupsOf } from '../core/optionRules';
import { DetailContent, DetailFooter, detailSubtitle } from './PickerDetail';
import { ListFooter, ListHead, ProductList } from './PickerList';

interface PickerProps {
  visible: boolean;
  onClose(): void;
  /** The catalog is still on its way. */
  loading: boolean;
  error: string | null;
  categories: WaiterCatalog['categories'];
  products: CatalogProduct[];
  groupsOf: GroupsOf;
  inCart: ReadonlyMap<string, number>;
  cartCount: number;
  cartTotal: number;
  onAdd(line: NewLine): void;
  /** The product to open on. */
  initial: CatalogProduct | null;
}

/** What the waiter wants of a product. */
export type Wish = Pick<CartLine, 'options' | 'qty' | 'note'>;

/**
 * Finds a product, and asks how the guest wants it. Search and category stay as they were until the next time, so the
 * picker has to stay mounted.
 */
export function Picker({ visible, onClose, initial, onAdd, ...menu }: PickerProps) {
  const [search, setSearch] = useState('');
  const [category, setCategory] = useState<string | null>(null);
  // Undefined until the waiter has chosen something or gone back to the list.
  const [chosen, setChosen] = useState<CatalogProduct | null>();
  const [changes, setChanges] = useState<Partial<Wish>>({});

  const product = chosen === undefined ? initial : chosen;
  const show = (next: CatalogProduct | null | undefined) => {
    setChosen(next);
    setChanges({});
  };
  const close = () => {
    show(undefined);
    onClose();
  };

  if (!product) {
    return (
      <Sheet
        visible={visible}
        onClose={close}
        title="Ürün ekle"
        subtitle="Dokunun: ekle · Basılı tutun: not ekle"
        sticky={
          <ListHead {...menu} search={search} onSearch={setSearch} category={category} onCategory={setCategory} />
        }
        footer={menu.cartCount > 0 && <ListFooter {...menu} onClose={close} />}
        list
      >
        <ProductList {...menu} search={search} category={category} onAdd={onAdd} onOpen={show} />
      </Sheet>
    );
  }

  const groups = menu.groupsOf(product);
  const wish: Wish = { options: defaultOptions(groups), qty: 1, note: '', ...changes };
  const detail = {
    product,
    groups,
    wish,
    onChange: (change: Partial<Wish>) => setChanges((before) => ({ ...before, ...change })),
  };
  const add = (line: NewLine) => {
    onAdd(line);
    if (initial) close();
    else show(null);
  };
  return (
    <Sheet
      visible={visible}
      onClose={close}
      title={product.name}
      subtitle={detailSubtitle(product, groups)}
      panel={product.id}
      footer={<DetailFooter {...detail} onAdd={add} />}
    >
      <DetailContent {...detail} onBack={() => show(null)} />
    </Sheet>
  );
}
