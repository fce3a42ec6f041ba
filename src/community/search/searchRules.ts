const SHORTEST = 2;

/** Whether a text is long enough to search for. The sign of a person or a hashtag does not count. */
export const isSearchable = (text: string): boolean => text.replace(/^[@#]/, '').length >= SHORTEST;
