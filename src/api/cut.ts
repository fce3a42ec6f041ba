/** Cuts a text without leaving half an emoji, which could be neither encoded nor read. */
export const cut = (text: string, length: number): string => text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');
