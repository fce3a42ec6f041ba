import type { FilePart } from './fileParts';

export type { FilePart } from './fileParts';

/** A browser sends a record as the text "[object Object]"; it needs a real file made from the address. */
export async function filePart({ uri, name, type }: FilePart): Promise<FilePart | File> {
  const blob = await (await fetch(uri)).blob();
  return new File([blob], name, { type });
}
