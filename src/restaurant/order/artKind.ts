import { searchKey } from '@/api/formatters';

export type ArtKind =
  'turk' | 'latte' | 'flat' | 'cortado' | 'americano' | 'filtre' | 'tatli' | 'kahvalti' | 'soguk' | 'tabak';

/** The first rule that fits a product's name, or else its category, chooses its picture. */
const RULES: readonly [kind: ArtKind, name: RegExp, category?: RegExp][] = [
  ['turk', /turk kahve/],
  ['flat', /flat white/],
  ['cortado', /cortado/],
  ['americano', /americano/],
  ['filtre', /filtre/],
  ['latte', /latte|cappuccino|mocha|macchiato/],
  ['soguk', /limonata|ice |iced|soguk|smoothie|milkshake|frozen|kola|ayran|soda|\bsu$/, /soguk|icecek/],
  ['tatli', /cheesecake|brownie|tatli|pasta|kek|kurabiye|sebastian|tiramisu|waffle|dondurma/, /tatli/],
  ['kahvalti', /kahvalti|menemen|omlet|yumurta|tost|borek/, /kahvalti/],
  ['latte', /kahve|espresso/, /kahve/],
];

export function artKind(name: string, category = ''): ArtKind {
  const [product, shelf] = [searchKey(name), searchKey(category)];
  return RULES.find(([, inName, inCategory]) => inName.test(product) || inCategory?.test(shelf))?.[0] ?? 'tabak';
}
