// How wide a phone's letters are, and where it breaks a paragraph.
import { readFileSync } from 'node:fs';
import { type Any, type Drawn, isField, isText } from './views.ts';

interface Face {
  size: number;
  weight: number;
  spacing: number;
  line?: number;
  family?: string;
  color?: Any;
  upper?: string;
  italic?: string;
  underline?: string;
  /** Whether the letters grow with the phone's setting, and how much at most. */
  grows?: boolean;
  most?: number;
}

/** Words of one look. */
export interface Piece extends Face {
  text: string;
}

const PLAIN: Face = { size: 14, weight: 400, spacing: 0 };
const { letters: LETTERS, ...ROBOTO } = JSON.parse(readFileSync('test/phone/letters.json', 'utf8'));
/** The widths of Roboto's letters at a size of one, by weight. */
const WIDTHS: Record<string, Record<string, number>> = Object.fromEntries(
  Object.entries<number[]>(ROBOTO).map(([weight, widths]) => [
    weight,
    Object.fromEntries(Array.from(LETTERS as string, (letter, index) => [letter, widths[index]!])),
  ]),
);
const NAMED: Record<string, number> = {
  medium: 500,
  bold: 700,
  semibold: 700,
  condensedBold: 700,
  heavy: 900,
  black: 900,
};
/** The width of the phone's monospaced letters. Those of a computer are a little wider or narrower. */
const MONOSPACED = 0.6001;
/** How high a line is that tells no height of its own. */
export const LINE = 1.172;

/** The phone's letters have four weights only. */
export function weightOf(given: string | number = 400): number {
  const wanted = NAMED[given] ?? (Number(given) || 400);
  if (wanted >= 850) return 900;
  if (wanted >= 600) return 700;
  return wanted >= 450 ? 500 : 400;
}

function widthOf(text: string, { size, weight, spacing, family }: Face): number {
  const widths = WIDTHS[weight]!;
  const widthOfLetter = (letter: string) => {
    if (/mono/i.test(family ?? '')) return MONOSPACED;
    if (widths[letter] !== undefined) return widths[letter];
    if (/\p{M}|\u200d|\ufe0f/u.test(letter)) return 0;
    return letter.codePointAt(0)! > 0x2000 ? 1.17 : 0.6;
  };
  return [...text].reduce((sum, letter) => sum + widthOfLetter(letter) * size + spacing, 0);
}

/** The pieces of a paragraph, each with its look. */
function piecesOf(drawn: Drawn, letters = 1, from: Face = PLAIN): Piece[] {
  if (drawn.name === 'RCTRawText') {
    const text: string = drawn.props.text ?? '';
    return [{ ...from, text: from.upper === 'uppercase' ? text.toLocaleUpperCase('tr') : text }];
  }
  const look = drawn.look;
  const grows = from.grows ?? look.allowFontScaling !== false;
  const most = from.most ?? (look.maxFontSizeMultiplier > 0 ? look.maxFontSizeMultiplier : undefined);
  const scale = grows ? Math.min(letters, most ?? letters) : 1;
  const inherited = from.grows === undefined ? from.size * scale : from.size;
  const own: Face = {
    grows,
    most,
    size: look.fontSize === undefined ? inherited : Number(look.fontSize) * scale,
    weight: look.fontWeight === undefined ? from.weight : weightOf(look.fontWeight),
    spacing: Number(look.letterSpacing ?? from.spacing),
    line: look.lineHeight ? Number(look.lineHeight) * scale : from.line,
    family: look.fontFamily ?? from.family,
    color: look.color ?? from.color,
    upper: look.textTransform ?? from.upper,
    italic: look.fontStyle ?? from.italic,
    underline: look.textDecorationLine ?? from.underline,
  };
  return drawn.children.flatMap((child) => piecesOf(child, letters, own));
}

/** Every word in a view, as somebody reads it. */
export function wordsIn(drawn: Drawn): string {
  if (isField(drawn)) return drawn.view.typed ?? drawn.props.text ?? '';
  if (isText(drawn) || drawn.name === 'RCTRawText')
    return piecesOf(drawn)
      .map(({ text }) => text)
      .join('');
  return drawn.children.map(wordsIn).join(' ');
}

/** Breaks a paragraph as a phone does: the space at a line's end needs no room there. */
export function linesOf(pieces: Piece[], width: number): { width: number; height: number; text: string }[] {
  let line = { width: 0, height: 0, text: '' };
  const lines = [line];
  const grow = ({ line: height, size }: Piece) => {
    line.height = Math.max(line.height, height || Math.ceil(size * LINE));
  };
  const breakLine = () => {
    line = { width: 0, height: 0, text: '' };
    lines.push(line);
  };
  for (const piece of pieces) {
    for (const [index, paragraph] of piece.text.split('\n').entries()) {
      if (index > 0) breakLine();
      grow(piece);
      for (const word of paragraph.split(/(?<=[ \u200b-])/)) {
        if (line.width > 0 && line.width + widthOf(word.trimEnd(), piece) > width + 0.1) {
          breakLine();
          grow(piece);
        }
        line.width += widthOf(word, piece);
        line.text += word;
      }
    }
  }
  return lines;
}

/** The room that the longest word needs. Numbers and addresses may break anywhere. */
export const longestWord = (pieces: Piece[]): number =>
  Math.max(
    0,
    ...pieces.flatMap((piece) => (piece.text.match(/[\p{L}’']+/gu) ?? []).map((word) => widthOf(word, piece))),
  );

/** A paragraph as it is drawn in this width: some have one line, and smaller letters where it is too long. */
export function fittedPieces(drawn: Drawn, letters: number, width: number): Piece[] {
  const { adjustsFontSizeToFit, minimumFontScale = 0 } = drawn.look;
  const pieces = piecesOf(drawn, letters);
  if (!pieces.length) return [{ text: '', ...PLAIN }];
  if (!adjustsFontSizeToFit) return pieces;
  const scale = Math.min(1, Math.max(minimumFontScale, width / linesOf(pieces, Number.POSITIVE_INFINITY)[0]!.width));
  return pieces.map((piece) => ({ ...piece, size: piece.size * scale, line: piece.line && piece.line * scale }));
}
