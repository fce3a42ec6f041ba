export interface FilePart {
  uri: string;
  name: string;
  type: string;
}

/** A file as a form takes it. On the phone that is a record with its address. */
export async function filePart(file: FilePart): Promise<FilePart | File> {
  return file;
}
