/** The light markup of messages. Whatever forms no valid mark stays text: the parser never fails. */

export interface RichSpan {
  text: string;
  b?: true;
  i?: true;
  s?: true;
  code?: true;
  /** A fenced code block, drawn as a paragraph of its own. */
  block?: true;
  /** The number of the spoiler that hides the span, counted from 1 through the whole text. */
  spoiler?: number;
  /** The address to open. */
  link?: string;
  /** The mentioned name in lower case, without "@". */
  mention?: string;
}

export type FormatKey = 'b' | 'i' | 's' | 'spoiler' | 'code';

const FORMAT_MARK: Record<FormatKey, string> = { b: '*', i: '_', s: '~', spoiler: '||', code: '`' };

const MARK_ORDER: readonly FormatKey[] = ['spoiler', 'b', 'i', 's', 'code'];
const FENCE = '```';
const PARSED_LENGTH = 8000;
const MAX_DEPTH = 6;
const SHORTEST_LINK = 5;
const HIDDEN = '▒▒▒';

/** An apostrophe, of either form, parts a Turkish ending from the address: "mirelo.example’de". */
const LINK = /(?:(?:http|HTTP)[sS]?:\/\/|[wW]{3}\.)[^\s<>"'`‘’“”]+/y;
const AFTER_LINK = '.,;:!?…)]}\'"»';

type Marks = Pick<RichSpan, 'b' | 'i' | 's' | 'spoiler'>;

interface Found {
  kind: FormatKey | 'block' | 'link';
  content: string;
  /** Where the text goes on. */
  end: number;
}

const isSpace = (char: string | undefined) => char !== undefined && /\s/.test(char);

/** Only letters with a case count, in every script: there is no regular expression class for that. */
const isWordChar = (char: string | undefined) =>
  char !== undefined && ((char >= '0' && char <= '9') || char.toLowerCase() !== char.toUpperCase());

function codeBlockAt(text: string, at: number): Found | null {
  if (!text.startsWith(FENCE, at) || isWordChar(text[at - 1])) return null;
  const start = at + FENCE.length;
  const close = text.indexOf(FENCE, start);
  if (close <= start) return null;
  const content = text.slice(start, close).replace(/^\n/, '').replace(/\n$/, '');
  return content.trim() ? { kind: 'block', content, end: close + FENCE.length } : null;
}

function linkAt(text: string, at: number): Found | null {
  const before = text[at - 1];
  if (!'hHwW'.includes(text[at]!) || isWordChar(before) || before === '@' || before === '/') return null;
  LINK.lastIndex = at;
  const run = LINK.exec(text)?.[0];
  if (!run) return null;
  let length = run.length;
  while (length > 0 && AFTER_LINK.includes(run[length - 1]!)) length -= 1;
  return length < SHORTEST_LINK ? null : { kind: 'link', content: run.slice(0, length), end: at + length };
}

/** Where each mark is closed next: one search serves every opening before that place. */
type Closings = Partial<Record<FormatKey, number>>;

function closingAfter(text: string, kind: FormatKey, start: number, closings: Closings): number {
  const known = closings[kind] ?? 0;
  if (known > start) return known;
  const mark = FORMAT_MARK[kind];
  const closes = (close: number) =>
    close > start &&
    !isSpace(text[close - 1]) &&
    !isWordChar(text[close + mark.length]) &&
    !(kind === 'code' && text[close + 1] === mark);
  let close = text.indexOf(mark, start);
  while (close >= 0 && !closes(close)) close = text.indexOf(mark, close + mark.length);
  const next = close < 0 ? Number.POSITIVE_INFINITY : close;
  closings[kind] = next;
  return next;
}

function markAt(text: string, at: number, closings: Closings): Found | null {
  const kind = MARK_ORDER.find((key) => text.startsWith(FORMAT_MARK[key], at));
  if (!kind || text.startsWith(FENCE, at) || isWordChar(text[at - 1])) return null;
  const { length } = FORMAT_MARK[kind];
  const start = at + length;
  if (start >= text.length || isSpace(text[start])) return null;
  const close = closingAfter(text, kind, start, closings);
  if (close === Number.POSITIVE_INFINITY) return null;

  const content = text.slice(start, close);
  if (kind === 'code' && content.includes('\n')) return null;
  return { kind, content, end: close + length };
}

function scan(text: string, marks: Marks, depth: number, spoilers: { count: number }, spans: RichSpan[]): void {
  const closings: Closings = {};
  let at = 0;
  let plainFrom = 0;
  const flush = () => {
    if (at > plainFrom) spans.push({ text: text.slice(plainFrom, at), ...marks });
  };
  while (at < text.length) {
    const found = codeBlockAt(text, at) ?? linkAt(text, at) ?? (depth < MAX_DEPTH ? markAt(text, at, closings) : null);
    if (!found) {
      at += 1;
      continue;
    }
    flush();
    const { kind, content, end } = found;
    if (kind === 'block') spans.push({ text: content, code: true, block: true });
    else if (kind === 'code') spans.push({ text: content, code: true });
    else if (kind === 'link') spans.push({ text: content, ...marks, link: linkHref(content) });
    else if (kind === 'spoiler') {
      spoilers.count += 1;
      scan(content, { ...marks, spoiler: spoilers.count }, depth + 1, spoilers, spans);
    } else scan(content, { ...marks, [kind]: true }, depth + 1, spoilers, spans);
    at = end;
    plainFrom = end;
  }
  flush();
}

function splitMentions(span: RichSpan): RichSpan[] {
  const { text } = span;
  if (span.code || span.link || !text.includes('@')) return [span];
  const pieces: RichSpan[] = [];
  const pattern = /@([A-Za-z0-9._]{3,24})/g;
  let cut = 0;
  for (let match = pattern.exec(text); match; match = pattern.exec(text)) {
    const before = text[match.index - 1];
    if (isWordChar(before) || (before !== undefined && '._@'.includes(before))) continue;
    const name = match[1]!.replace(/[._]+$/, '');
    if (name.length < 3) continue;
    if (match.index > cut) pieces.push({ ...span, text: text.slice(cut, match.index) });
    pieces.push({ ...span, text: `@${name}`, mention: name.toLowerCase() });
    cut = match.index + 1 + name.length;
    pattern.lastIndex = cut;
  }
  if (cut < text.length) pieces.push({ ...span, text: text.slice(cut) });
  return pieces;
}

const standsAlone = (span: RichSpan) => Boolean(span.link || span.mention || span.block);

const looksLike = (a: RichSpan, b: RichSpan) =>
  a.b === b.b && a.i === b.i && a.s === b.s && a.code === b.code && a.spoiler === b.spoiler;

function mergeNeighbours(spans: readonly RichSpan[]): RichSpan[] {
  const merged: RichSpan[] = [];
  for (const span of spans) {
    const last = merged.at(-1);
    if (last && !standsAlone(last) && !standsAlone(span) && looksLike(last, span)) {
      merged[merged.length - 1] = { ...last, text: last.text + span.text };
    } else merged.push(span);
  }
  return merged;
}

export function parseRichText(text: string | null | undefined): RichSpan[] {
  if (!text) return [];
  const spans: RichSpan[] = [];
  scan(text.slice(0, PARSED_LENGTH), {}, 0, { count: 0 }, spans);
  return mergeNeighbours(spans.flatMap(splitMentions));
}

/** For previews, quotes and notices: without marks, and with what a spoiler hides still hidden. */
export function plainText(text: string | null | undefined): string {
  let shown = '';
  let spoiler = 0;
  for (const span of parseRichText(text)) {
    if (!span.spoiler) shown += span.text;
    else if (span.spoiler !== spoiler) shown += HIDDEN;
    spoiler = span.spoiler ?? 0;
  }
  return shown;
}

export const firstLink = (text: string | null | undefined): string | null =>
  parseRichText(text).find((span) => span.link)?.link ?? null;

export const linkHref = (text: string): string => (/^https?:\/\//i.test(text) ? text : `https://${text}`);

/** Whether a text can hold markup at all; most messages cannot, and need no parsing. */
export const hasRichSyntax = (text: string | null | undefined): boolean =>
  Boolean(text) && /[*_~|@`]|https?:\/\/|www\./i.test(text!);

export interface TextSelection {
  start: number;
  end: number;
}

/** Puts a format's marks around the selection, or takes them away when they are there. */
export function applyFormat(
  text: string,
  selection: TextSelection,
  key: FormatKey,
): { text: string; sel: TextSelection } {
  const mark = FORMAT_MARK[key];
  const clamp = (place: number) => Math.min(Math.max(place, 0), text.length);
  let start = clamp(Math.min(selection.start, selection.end));
  let end = clamp(Math.max(selection.start, selection.end));
  const replace = (from: number, to: number, middle: string, selectFrom: number, selectTo: number) => ({
    text: text.slice(0, from) + middle + text.slice(to),
    sel: { start: selectFrom, end: selectTo },
  });

  if (start === end) return replace(start, end, mark + mark, start + mark.length, start + mark.length);
  while (start < end && isSpace(text[start])) start += 1;
  while (end > start && isSpace(text[end - 1])) end -= 1;
  if (start === end) return { text, sel: selection };

  const selected = text.slice(start, end);
  const size = mark.length;
  if (start >= size && text.startsWith(mark, start - size) && text.startsWith(mark, end)) {
    return replace(start - size, end + size, selected, start - size, end - size);
  }
  if (selected.length > 2 * size && selected.startsWith(mark) && selected.endsWith(mark)) {
    return replace(start, end, selected.slice(size, -size), start, end - 2 * size);
  }
  return replace(start, end, mark + selected + mark, start + size, end + size);
}
