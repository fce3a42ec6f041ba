import { trLower } from '@/api/formatters';
import type { CatalogProduct, GuestFavorite, VoiceOrderAnswer, WaiterCatalog } from '@/api/records/restaurant';
import { lineOf, type NewLine } from './cartRules';
import { defaultOptions, type GroupsOf } from './optionRules';

const MIN_SPOKEN = 0.5;
const MAX_SPOKEN = 99;

/** Half portions become products of their own, right behind the whole ones. */
function expandHalves(products: readonly CatalogProduct[]): CatalogProduct[] {
  const known = new Set(products.map(({ id }) => id));
  return products.flatMap((product) => {
    const { halfId, halfPrice, ...rest } = product;
    if (!halfId || typeof halfPrice !== 'number' || known.has(halfId)) return { ...product };
    return [{ ...product }, { ...rest, id: halfId, name: `${product.name} (yarım)`, price: halfPrice }];
  });
}

/** The catalog as the table screen looks things up in it. */
export interface WaiterMenu {
  categories: WaiterCatalog['categories'];
  /** With the half portions. */
  products: CatalogProduct[];
  byId: ReadonlyMap<string, CatalogProduct>;
  groupsOf: GroupsOf;
}

export function menuOf({ categories, products, option_groups }: WaiterCatalog): WaiterMenu {
  const all = expandHalves(products);
  const groups = new Map(option_groups.map((group) => [group.id, group]));
  return {
    categories,
    products: all,
    byId: new Map(all.map((product) => [product.id, product])),
    groupsOf: (product) => (product.groups ?? []).flatMap((id) => groups.get(id) ?? []),
  };
}

/** Whether the menu no longer has a line of the cart. The server takes no order with it. */
export const isSoldOut = (menu: WaiterMenu | undefined, { productId }: NewLine): boolean =>
  menu !== undefined && !menu.byId.has(productId);

/** Cart lines of a spoken order. What is not in the catalog is left out. */
export const voiceToCart = (
  lines: VoiceOrderAnswer['lines'],
  byId: ReadonlyMap<string, CatalogProduct>,
  groupsOf: GroupsOf,
): NewLine[] =>
  lines.flatMap(({ productId, qty, note, options }) => {
    const product = byId.get(productId);
    if (!product) return [];
    const groups = groupsOf(product);
    const offered = new Set(groups.flatMap((group) => group.options.map(({ id }) => id)));
    const said = [...new Set(options)].filter((id) => offered.has(id));
    const untouched = groups.filter((group) => !group.options.some(({ id }) => said.includes(id)));
    return lineOf(product, groups, {
      options: [...said, ...defaultOptions(untouched)],
      qty: Math.min(MAX_SPOKEN, Math.max(MIN_SPOKEN, qty || 1)),
      note: note.trim(),
    });
  });

const sameName = (a: string, b: string) => trLower(a.trim()) === trLower(b.trim());

/** A guest's usual order: choices that are no option of the product go to the kitchen as a note. */
export function usualToCart(
  { name, usual }: Pick<GuestFavorite, 'name' | 'usual'>,
  products: readonly CatalogProduct[],
  groupsOf: GroupsOf,
): NewLine | null {
  const product = products.find((known) => sameName(known.name, name));
  if (!product) return null;
  const offered = groupsOf(product).flatMap((group) => group.options);
  const options: number[] = [];
  const notes: string[] = [];
  for (const choice of usual.flatMap((text) => text.split(/ · |, /))) {
    const option = offered.find((known) => sameName(known.name, choice));
    if (option) options.push(option.id);
    else if (choice.trim()) notes.push(choice.trim());
  }
  const line = { productId: product.id, qty: 1, note: notes.join(', '), options };
  return voiceToCart([line], new Map([[product.id, product]]), groupsOf)[0] ?? null;
}
