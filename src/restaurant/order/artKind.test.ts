import { artKind } from './artKind';

test.each([
  ['Türk Kahvesi', '', 'turk'],
  ['Filtre Kahve', '', 'filtre'],
  ['Espresso', '', 'latte'],
  ['Soğuk Kahve', '', 'soguk'],
  ['Iced Latte', '', 'latte'],
  ['Ice Tea', '', 'soguk'],
  ['Limonlu su', '', 'soguk'],
  ['Tiramisu', '', 'tatli'],
  ['Maden suyu', '', 'tabak'],
  ['San Sebastian', '', 'tatli'],
  ['Peynirli börek', '', 'kahvalti'],
  ['Su böreği', '', 'tabak'],
  ['SICAK ÇİKOLATA', '', 'soguk'],
  ['Şerbet', 'Soğuk İçecekler', 'soguk'],
  ['Sütlaç', 'Tatlılar', 'tatli'],
  ['Simit', 'Kahvaltı', 'kahvalti'],
  ['Ristretto', 'Kahveler', 'latte'],
] as const)('%s (%s) is drawn as "%s"', (name, category, kind) => {
  expect(artKind(name, category)).toBe(kind);
});
