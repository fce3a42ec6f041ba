import type { CatalogOption, CatalogProduct, OptionGroup } from '@/api/records/restaurant';
import { toCents } from './amounts';

/** The option groups of a product, in its order. Whoever holds the catalog supplies it. */
export type GroupsOf = (product: CatalogProduct) => OptionGroup[];

const optionsOf = (groups: readonly OptionGroup[]): CatalogOption[] => groups.flatMap((group) => group.options);

/** The chosen options in the order of the menu, not of the taps. */
export const chosenOptions = (selection: readonly number[], groups: readonly OptionGroup[]): CatalogOption[] =>
  optionsOf(groups).filter((option) => selection.includes(option.id));

export const defaultOptions = (groups: readonly OptionGroup[]): number[] =>
  optionsOf(groups).flatMap((option) => (option.def ? [option.id] : []));

/** The selection after a tap on an option, or the same one when the group's limits refuse the tap. */
export function toggleOption(selection: number[], { min, max, options }: OptionGroup, tapped: number): number[] {
  const chosen = selection.filter((id) => options.some((option) => option.id === id));
  if (chosen.includes(tapped)) {
    const needed = min > 0 && chosen.length <= min;
    return needed ? selection : selection.filter((id) => id !== tapped);
  }
  if (max === 1) return [...selection.filter((id) => !chosen.includes(id)), tapped];
  if (max > 0 && chosen.length >= max) return selection;
  return [...selection, tapped];
}

/** The first group of which too little is chosen. */
export const missingGroup = (selection: readonly number[], groups: readonly OptionGroup[]): OptionGroup | null =>
  groups.find((group) => chosenOptions(selection, [group]).length < group.min) ?? null;

export const unitPrice = (
  product: Pick<CatalogProduct, 'price'>,
  selection: readonly number[],
  groups: readonly OptionGroup[],
): number => toCents(chosenOptions(selection, groups).reduce((sum, { price = 0 }) => sum + price, product.price));
