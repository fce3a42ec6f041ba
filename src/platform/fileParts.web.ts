import type { FilePart } from './fileParts';

export type { FilePart } from './fileParts';

/** Browsers need a real file in a form, not a record with its address. */
export async function filePart({ uri, name, type }: FilePart): Promise<FilePart | File> {
  const blob = await (await fetch(uri)).blob();
  return new File([blob], name, { type });
}

/** A browser's form keeps the names of its files. */
export const FileForm = FormData;
