import { cut } from '@/api/cut';

const LONGEST = 18;

/** A name in front of other words on one line. Longer names are cut, so that the words stay visible. */
export const shortName = (name: string): string =>
  name.length > LONGEST ? `${cut(name, LONGEST - 1).trimEnd()}…` : name;
