/** What the demo's photos show, as pieces of an SVG picture of 800 by 600; the lowest 90 are the label's. */
export type Drawing = string;

const at = (x: number, y: number, piece: string, scale = 1, turn = 0): Drawing =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${piece}</g>`;

const row = (count: number, x: number, step: number, y: number, piece: string): Drawing =>
  Array.from({ length: count }, (_, i) => at(x + i * step, y, piece)).join('');

// The showcase: each pastry stands on the line y = 0 and is centred on x = 0.

const croissant =
  '<path d="M-52 0C-60-30-34-58 0-58S60-30 52 0C44 4 34 0 30-10 20-22-20-22-30-10-34 0-44 4-52 0Z" fill="#e9a24b"/>' +
  '<path d="M-36-40-24-16M-13-56-9-20M13-56 9-20M36-40 24-16" stroke="#b8702a" stroke-width="6" stroke-linecap="round" fill="none"/>';

const cupcake = (icing: string) =>
  '<path d="M-30-34H30L22 0H-22Z" fill="#a15c38"/>' +
  '<path d="M-16-32-12-2M0-32V-2M16-32 12-2" stroke="#7c4226" stroke-width="4"/>' +
  `<path d="M-38-34C-46-54-26-62-22-62-20-80 20-80 22-62 26-62 46-54 38-34Z" fill="${icing}"/>` +
  '<circle cy="-80" r="9" fill="#e11d48"/>';

const cake =
  '<path d="M-70-52H70V0H-70Z" fill="#fde8c8"/><path d="M-70-32H70V-20H-70Z" fill="#f472b6"/>' +
  '<path d="M-76-52A12 12 0 0 1-64-72H64A12 12 0 0 1 76-52C70-36 56-36 50-52 44-34 26-34 20-52 14-38-4-38-10-52-16-32-36-32-42-52-50-36-68-36-76-52Z" fill="#fff7ed"/>' +
  '<g fill="#e11d48"><circle cx="-44" cy="-80" r="9"/><circle cx="0" cy="-80" r="9"/><circle cx="44" cy="-80" r="9"/></g>';

const simit =
  '<circle cy="-36" r="27" fill="none" stroke="#c9772e" stroke-width="18"/>' +
  '<circle cy="-36" r="27" fill="none" stroke="#fde8c8" stroke-width="5" stroke-dasharray="2 13" stroke-linecap="round"/>';

const shelf = (y: number) =>
  `<rect x="96" y="${y}" width="608" height="12" rx="6" fill="#fff" opacity="0.85"/>` +
  `<rect x="96" y="${y + 12}" width="608" height="10" fill="#000" opacity="0.1"/>`;

/** The café's pastries behind glass. */
export const showcase: Drawing =
  '<rect x="76" y="66" width="648" height="410" rx="28" fill="#fff" opacity="0.22"/>' +
  '<rect x="76" y="66" width="648" height="410" rx="28" fill="none" stroke="#fff" stroke-width="8" opacity="0.8"/>' +
  shelf(248) +
  at(210, 248, cake) +
  at(372, 248, cupcake('#fbcfe8')) +
  at(472, 248, cupcake('#ddd6fe')) +
  at(600, 248, cake) +
  shelf(434) +
  row(3, 168, 122, 434, croissant) +
  row(3, 520, 72, 434, simit) +
  '<path d="M560 84 400 456M610 84 450 456" stroke="#fff" stroke-width="14" opacity="0.16"/>';

// The terrace, seen from above.

const chairs =
  '<path d="M-8-66H8M-8 66H8M-66-8V8M66-8V8" stroke="#fff" stroke-width="26" stroke-linecap="round" opacity="0.9"/>';

const table = (name: string) =>
  chairs +
  '<circle r="46" fill="#fff7ed" stroke="#d6a56c" stroke-width="6"/>' +
  `<text y="12" text-anchor="middle" font-family="sans-serif" font-size="32" font-weight="700" fill="#7c4a21">${name}</text>`;

const plant =
  '<circle r="28" fill="#14532d"/>' +
  '<path d="M0-24V24M-21-12 21 12M-21 12 21-12" stroke="#4ade80" stroke-width="15" stroke-linecap="round"/>';

/** Where the terrace's tables stand. */
export const terracePlan: Drawing =
  '<rect x="64" y="48" width="672" height="432" rx="24" fill="#fff" opacity="0.2"/>' +
  '<path d="M64 156H736M64 264H736M64 372H736" stroke="#fff" stroke-width="3" opacity="0.25"/>' +
  '<rect x="64" y="48" width="672" height="432" rx="24" fill="none" stroke="#fff" stroke-width="8" opacity="0.85"/>' +
  '<path d="M340 480H460" stroke="#0f766e" stroke-width="12"/>' +
  ['T1', 'T2', 'T3'].map((name, i) => at(190 + i * 210, 154, table(name))).join('') +
  ['T4', 'T5', 'T6'].map((name, i) => at(190 + i * 210, 366, table(name))).join('') +
  at(295, 260, plant) +
  at(505, 260, plant);

// A sheet of paper in the hand.

const entry = (y: number, length: number) =>
  `<path d="M-150 ${y}H${length - 150}" stroke="#94a3b8" stroke-width="10" stroke-linecap="round"/>` +
  `<path d="M112 ${y}H150" stroke="#475569" stroke-width="10" stroke-linecap="round"/>`;

export const deliveryNote: Drawing = at(
  400,
  262,
  '<rect x="-190" y="-222" width="392" height="452" rx="10" fill="#000" opacity="0.16"/>' +
    '<rect x="-196" y="-230" width="392" height="452" rx="10" fill="#fffdf7"/>' +
    '<text x="-156" y="-164" font-family="sans-serif" font-size="40" font-weight="700" fill="#334155">İRSALİYE</text>' +
    '<path d="M-156-136H156" stroke="#f59e0b" stroke-width="6"/>' +
    entry(-92, 190) +
    entry(-50, 150) +
    entry(-8, 210) +
    entry(34, 130) +
    entry(76, 176) +
    '<path d="M-150 176C-130 120-116 130-118 160S-96 190-84 154-66 150-62 168-30 170-16 152" fill="none" stroke="#1d4ed8" stroke-width="7" stroke-linecap="round"/>' +
    at(
      96,
      152,
      '<circle r="46" fill="none" stroke="#dc2626" stroke-width="7"/><path d="M-20 0-5 16 22-14" fill="none" stroke="#dc2626" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>',
      1,
      -10,
    ),
  1,
  -5,
);

// The store room.

const sack = (colour: string) =>
  `<path d="M-40 0C-54-40-48-76-26-92L-34-112H34L26-92C48-76 54-40 40 0Z" fill="${colour}"/>` +
  '<path d="M-27-92H27" stroke="#fff" stroke-width="7"/><ellipse cy="-44" rx="15" ry="21" fill="#fff" opacity="0.85"/>' +
  `<path d="M2-64C-8-52 8-38-2-25" fill="none" stroke="${colour}" stroke-width="5"/>`;

const crate =
  '<rect x="-56" y="-84" width="112" height="84" rx="8" fill="#f5c88a"/>' +
  '<path d="M-56-56H56M-56-28H56" stroke="#c98b45" stroke-width="6"/>';

const jar =
  '<rect x="-27" y="-78" width="54" height="78" rx="12" fill="#fff" opacity="0.75"/>' +
  '<rect x="-27" y="-46" width="54" height="46" rx="12" fill="#a15c38"/><rect x="-31" y="-92" width="62" height="18" rx="6" fill="#fbbf24"/>';

export const storeRoom: Drawing =
  shelf(250) +
  at(176, 250, sack('#7c3f1d')) +
  at(284, 250, sack('#92400e')) +
  row(3, 386, 74, 250, jar) +
  at(638, 250, crate) +
  shelf(430) +
  at(186, 430, crate) +
  at(316, 430, crate) +
  row(2, 428, 78, 430, jar) +
  at(620, 430, sack('#7c3f1d'));
