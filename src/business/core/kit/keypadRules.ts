const MAX_WHOLE_DIGITS = 9;

/** The text after one more key: a digit, ",", "del" or "clear". Numbers are typed with a decimal comma. */
export function applyKey(text: string, key: string, decimals = 4): string {
  if (key === 'del') return text.slice(0, -1);
  if (key === 'clear') return '';
  const comma = text.indexOf(',');
  if (key === ',') return decimals <= 0 || comma >= 0 ? text : `${text || '0'},`;
  if (!/^[0-9]$/.test(key)) return text;
  if (comma >= 0) return text.length - comma - 1 >= decimals ? text : text + key;
  if (text.length >= MAX_WHOLE_DIGITS) return text;
  return text === '0' ? key : text + key;
}
