import { trLower } from './formatters';
import type { ChatProfile } from './records/people';

/** Characters, as the text field counts them. */
export const DISPLAY_NAME_MAX = 40;
export const DISPLAY_NAME_CHANGES_PER_DAY = 5;

/** Names reserved for the product's staff, in folded form. */
const RESERVED_NAME_WORDS = [
  'mirelo',
  'destek',
  'support',
  'admin',
  'yonetici',
  'moderator',
  'resmi',
  'official',
  'pemmo',
] as const;

/** Control characters, zero-width characters and direction marks. */
const INVISIBLE_RANGES = [
  [0x0000, 0x001f],
  [0x007f, 0x007f],
  [0x200b, 0x200f],
  [0x2028, 0x202e],
  [0x2066, 0x2069],
] as const;

type MaybeText = string | null | undefined;

export function normalizeDisplayName(text: string): string {
  return text.replace(/\s+/g, ' ').trim();
}

/** Removes blanks, dots, accents and capitals, and turns 0 into o, to compare names. */
function foldName(text: string): string {
  // Decomposing separates the accents, which the last step removes.
  return trLower(text)
    .replaceAll('ı', 'i')
    .normalize('NFD')
    .replaceAll('0', 'o')
    .replace(/[^a-z0-9]/g, '');
}

export function reservedWordIn(text: string): string | null {
  const folded = foldName(text);
  return RESERVED_NAME_WORDS.find((word) => folded.includes(word)) ?? null;
}

function hasInvisibleCharacter(text: string): boolean {
  return [...text].some((character) => {
    const code = character.codePointAt(0)!;
    return INVISIBLE_RANGES.some(([first, last]) => code >= first && code <= last);
  });
}

/** Null when the name can be used. The empty name can: it means none. */
export function validateDisplayName(
  text: string,
  { max = DISPLAY_NAME_MAX, platform = false }: { max?: number; platform?: boolean } = {},
): string | null {
  const name = normalizeDisplayName(text);
  if (!name) return null;
  if (name.length > max) return `Görünen ad en fazla ${max} karakter olabilir.`;
  if (hasInvisibleCharacter(name)) return 'Görünen ad görünmez karakter içeremez.';
  if (name.startsWith('@')) {
    return 'Görünen ad @ ile başlayamaz; yalnızca kullanıcı adınızı göstermek için aşağıdaki seçeneği açın.';
  }
  if (!/[\p{L}\p{N}]/u.test(name)) return 'Görünen ad en az bir harf ya da rakam içermeli.';
  if (!platform && reservedWordIn(name)) return 'Bu ad Mirelo ekibini çağrıştırıyor; başka bir ad seçin.';
  return null;
}

/** The name that others see in chat. */
export function chatNameOf(
  profile: Pick<ChatProfile, 'name'> &
    Partial<Pick<ChatProfile, 'username' | 'display_name' | 'nick_only' | 'platform'>>,
): string {
  const chosen = normalizeDisplayName(profile.display_name ?? '');
  if (profile.platform) return chosen || 'Mirelo Destek';
  if (profile.nick_only && profile.username) return `@${profile.username}`;
  return chosen || profile.name;
}

/** The line under a name; null where it would only repeat the name. */
export function handleLine(name: MaybeText, username: MaybeText): string | null {
  const bare = (username ?? '').replace(/^@+/, '');
  const line = `@${bare}`;
  return bare && name?.trim() !== line ? line : null;
}

/** What avatars take initials from. */
export function nameForInitials(name: MaybeText): string {
  return (name ?? '').replace(/^@+/, '').trim();
}

export function firstName(name: MaybeText): string {
  const trimmed = (name ?? '').trim();
  return trimmed.startsWith('@') ? trimmed : trimmed.split(/\s+/)[0]!;
}
