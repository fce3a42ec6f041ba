export interface FilePart {
  uri: string;
  name: string;
  type: string;
}

/** What a form takes as a file: on the phone the runtime reads the file behind the address itself. */
export async function filePart(file: FilePart): Promise<FilePart | File> {
  return file;
}
