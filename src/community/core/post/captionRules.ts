import { searchKey } from '@/api/formatters';
import { parseRichText, type RichSpan } from '@/chat/engine/messages/richText';

export interface CaptionSpan extends RichSpan {
  /** A hashtag as it was written, without "#". */
  tag?: string;
}

const HASHTAG = /(?<![\p{L}\p{N}_&])#([\p{L}\p{N}_]{2,50})/gu;

function splitTags(span: RichSpan, counts: (tag: string) => boolean): CaptionSpan[] {
  const { text } = span;
  if (span.code || span.link || span.mention || !text.includes('#')) return [span];
  const pieces: CaptionSpan[] = [];
  let cut = 0;
  for (const { 0: written, 1: tag = '', index } of text.matchAll(HASHTAG)) {
    if (!counts(tag)) continue;
    if (index > cut) pieces.push({ ...span, text: text.slice(cut, index) });
    pieces.push({ ...span, text: written, tag });
    cut = index + written.length;
  }
  if (!cut) return [span];
  if (cut < text.length) pieces.push({ ...span, text: text.slice(cut) });
  return pieces;
}

/**
 * A caption's markup with its hashtags. `allowed` are the tags that the server has found, in its own small letters: of
 * "#Instagram" and "#Isparta" it cannot tell which "I" is Turkish. Without it all count.
 */
export function captionSpans(caption: string | null | undefined, allowed?: readonly string[]): CaptionSpan[] {
  const known = allowed && new Set(allowed.map(searchKey));
  const counts = (tag: string) => !known || known.has(searchKey(tag));
  return parseRichText(caption).flatMap((span) => splitTags(span, counts));
}

const ADDRESS = /(?:https?:\/\/|www\.)\S/i;
const DOMAIN = /\b[a-z0-9-]{2,}\.(?:com|net|org|io|co|me|app|tr|info|biz|xyz|link|ly|world)(?:\/|\b)/i;

export const hasLink = (text: string | null | undefined): boolean =>
  Boolean(text) && (ADDRESS.test(text!) || DOMAIN.test(text!));
