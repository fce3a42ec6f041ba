import { trLower } from '@/api/formatters';

const PLAIN: Record<string, string> = { ç: 'c', ğ: 'g', ı: 'i', ö: 'o', ş: 's', ü: 'u' };

/**
 * The form in which chat texts are compared. Other accents stay, and no character changes the text's length, so a
 * place found in the folded text is the same place in the shown one.
 */
export const foldTurkish = (text: string): string => trLower(text).replace(/[çğıöşü]/g, (letter) => PLAIN[letter]!);
