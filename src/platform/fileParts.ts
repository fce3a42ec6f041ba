export interface FilePart {
  uri: string;
  name: string;
  type: string;
}

/** A file as a form takes it. On the phone that is a record with its address. */
export async function filePart(file: FilePart): Promise<FilePart | File> {
  return file;
}

/** Characters that would end a file's name in the head of its part, written as browsers write them. */
const ESCAPED: Record<string, string> = { '"': '%22', '\r': '%0D', '\n': '%0A' };

interface FormPart {
  fieldName: string;
  /** The name of a file. */
  name?: string;
  headers: Record<string, string>;
}

const PhoneForm = FormData as unknown as new () => FormData & { getParts(): FormPart[] };

/** A form whose files keep their names. The phone's own would send "Ağustos.pdf" as "A%C4%9Fustos.pdf". */
export class FileForm extends PhoneForm {
  override getParts(): FormPart[] {
    return super.getParts().map((part) => {
      if (part.name === undefined) return part;
      const name = part.name.replace(/["\r\n]/g, (char) => ESCAPED[char]!);
      const place = `form-data; name="${part.fieldName}"; filename="${name}"`;
      return { ...part, headers: { ...part.headers, 'content-disposition': place } };
    });
  }
}
