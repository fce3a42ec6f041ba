// What a phone's own layout can do to a screen, and no browser shows.
import { fittedPieces, linesOf, longestWord, wordsIn } from './letters.ts';
import type { Phone } from './phone.ts';
import { type Box, type Drawn, isField, isText, type Props, scrolls } from './views.ts';

const meets = (a: Box, b: Box) =>
  a.x < b.x + b.width && a.x + a.width > b.x && a.y < b.y + b.height && a.y + a.height > b.y;

/** Lists whose rows all lie outside them. */
function emptyLists({ tree, screen }: Phone): string[] {
  const lists = [...tree.seen()].filter(({ drawn }) => scrolls(drawn)).map(({ drawn }) => drawn);
  return lists.flatMap((list) => {
    const frame = tree.placeOf(list.view);
    const rows = [...tree.textsIn(list)];
    const isEmpty = rows.length > 0 && !rows.some(({ view }) => meets(tree.placeOf(view), frame));
    return isEmpty && meets(frame, { x: 0, y: 0, ...screen }) ? [`an empty list: ${wordsIn(list)}`] : [];
  });
}

/** Sums whose sign stands alone on the next line, and figures that end in dots. */
function tornFigures({ tree, screen }: Phone): string[] {
  const texts = [...tree.roots.values()].flatMap((root) => [...tree.textsIn(root)]).filter(isText);
  return texts.flatMap((drawn) => {
    const width = drawn.view.layout?.width ?? 0;
    const lines = linesOf(fittedPieces(drawn, screen.letters, width), width + 0.5);
    const words = wordsIn(drawn);
    const most = drawn.look.numberOfLines || Number.POSITIVE_INFINITY;
    if (lines.length > most && /\d ₺|\d%|\d\d:\d\d/.test(words)) return [`a cut figure: ${words}`];
    return lines.length > 1 && lines.some(({ text }) => text === '₺') ? [`a sign alone: ${words}`] : [];
  });
}

const SIDES = ['Left', 'Right'];
const free = (look: Props, kind: 'margin' | 'padding'): number =>
  SIDES.reduce(
    (sum, side) => sum + (Number(look[`${kind}${side}`] ?? look[`${kind}Horizontal`] ?? look[kind]) || 0),
    0,
  );
const borders = (look: Props): number =>
  SIDES.reduce((sum, side) => sum + (Number(look[`border${side}Width`] ?? look.borderWidth) || 0), 0);

/** Some rows hide on purpose what has no room in their only line. */
const wraps = ({ look }: Drawn): boolean =>
  look.flexWrap === 'wrap' && look.flexDirection === 'row' && !(look.height && look.overflow === 'hidden');
const inFlowOf = ({ children }: Drawn): Drawn[] =>
  children.filter(({ look }) => look.position !== 'absolute' && look.display !== 'none');
const grows = ({ look }: Drawn): boolean => look.flexGrow > 0 || look.flex > 0;
const shrinks = ({ look }: Drawn): boolean => look.flexShrink > 0 || look.flex < 0;

function mayBreak(row: Drawn): boolean {
  const { look, view } = row;
  const own = free(look, 'padding') + borders(look);
  const inFlow = inFlowOf(row);
  if (!own || !wraps(row) || !view.layout || inFlow.length < 2 || inFlow.some(grows)) return false;
  const gaps = Number(look.columnGap ?? look.gap ?? 0) * (inFlow.length - 1);
  const widths = inFlow.map((child) => (child.view.layout?.width ?? 0) + free(child.look, 'margin'));
  const content = widths.reduce((sum, width) => sum + width, gaps);
  return Math.abs(view.layout.width - own - content) < 0.5;
}

/**
 * Rows that wrap, have padding or a border, and are just as wide as their content. The layout engine takes the one from
 * the other and rounds, and for some widths the last word then breaks off. Margins of the first and the last child do no
 * harm.
 */
const breakingRows = ({ tree }: Phone): string[] =>
  [...tree.seen()].filter(({ drawn }) => mayBreak(drawn)).map(({ drawn }) => `a row that may break: ${wordsIn(drawn)}`);

/**
 * Where one child alone can both grow and shrink, the layout engine takes it as having no width of its own, whatever its
 * `flexBasis` says: the row never wraps, and that child is squeezed. It wraps where the child only grows, has a least width,
 * or stands beside another one that can shrink.
 */
function squeezes(row: Drawn): boolean {
  const inFlow = inFlowOf(row);
  const [child, ...others] = inFlow.filter((one) => grows(one) || shrinks(one));
  if (!wraps(row) || inFlow.length < 2 || !child || others.length) return false;
  return grows(child) && shrinks(child) && !child.look.minWidth;
}

const squeezingRows = ({ tree }: Phone): string[] =>
  [...tree.seen()]
    .filter(({ drawn }) => squeezes(drawn))
    .map(({ drawn }) => `a row that never wraps: ${wordsIn(drawn)}`);

/** Words that are cut though their row could have wrapped, or though their text may have as many lines as it needs. */
const cutWords = ({ tree, screen }: Phone): string[] =>
  [...tree.seen()]
    .filter(({ drawn, around }) => {
      if (!isText(drawn) || around.some(isText)) return false;
      const width = drawn.view.layout?.width ?? 0;
      const needed = longestWord(fittedPieces(drawn, screen.letters, width));
      const room = around.findLast(wraps)?.view.layout?.width ?? (drawn.look.numberOfLines ? 0 : screen.width / 2);
      return needed > width + 1 && needed <= room;
    })
    .map(({ drawn }) => `a cut word: ${wordsIn(drawn)}`);

/** Words outside any text: a released app draws nothing of them. */
const bareWords = ({ tree }: Phone): string[] =>
  [...tree.seen()]
    .filter(({ drawn, around }) => drawn.name === 'RCTRawText' && !around.some(isText))
    .map(({ drawn }) => `words in no text: "${drawn.props.text}"`);

/** Names in which a sentence's own full stop meets the next one. */
const doubleStops = (phone: Phone): string[] =>
  phone
    .names()
    .filter((name) => /[^.]\.\.(?!\.)/.test(name))
    .map((name) => `two full stops: ${name}`);

/** What somebody would see or hear wrong without touching anything. */
export const faultsOn = (phone: Phone): string[] => [
  ...emptyLists(phone),
  ...tornFigures(phone),
  ...breakingRows(phone),
  ...squeezingRows(phone),
  ...cutWords(phone),
  ...bareWords(phone),
  ...doubleStops(phone),
];

const isButton = ({ props }: Drawn) => /button|tab|link/.test(props.accessibilityRole ?? props.role ?? '');

/** Hints that the open keyboard covers, and that no list could bring up. Whoever wants a button closes the keyboard. */
const coveredTexts = ({ tree, screen, keyboard }: Phone): string[] =>
  [...tree.seen()]
    .filter(({ drawn, around }) => {
      const { y, height } = tree.placeOf(drawn.view);
      const isCovered = y + height > screen.height - keyboard.height + 1 && y < screen.height;
      const isFree = !around.some((one) => isText(one) || isField(one) || scrolls(one) || isButton(one));
      return isText(drawn) && isFree && isCovered;
    })
    .map(({ drawn }) => `behind the keyboard: ${wordsIn(drawn)}`);

/** Writes into each field, and gives what the keyboard then covers: the field itself, or a hint. */
export async function coveredByKeyboard(phone: Phone): Promise<string[]> {
  const { tree, screen, keyboard } = phone;
  const faults: string[] = [];
  for (const { drawn, around } of [...tree.seen()].filter((one) => isField(one.drawn))) {
    // Some fields come and go with others.
    if (!tree.mounted.has(drawn.view)) continue;
    phone.blur();
    await phone.press({ drawn: drawn.view.now, around });
    await keyboard.moved();
    await phone.rest(60);
    const { y, height } = tree.placeOf(drawn.view);
    const isSeen = y >= 0 && y + height <= screen.height - keyboard.height + 1;
    if (!isSeen) faults.push(`behind the keyboard: the field "${drawn.props.placeholder}"`);
    faults.push(...coveredTexts(phone));
  }
  return faults;
}
