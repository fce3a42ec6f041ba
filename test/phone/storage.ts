// The phone's files, and the classes through which its file package reads and writes them.
import type { Any } from './views.ts';

const OWN = /^file:\/\/\/(cache|files)$/;
const flat = (uri: string) => uri.replace(/\/+$/, '');
const folderOf = (uri: string) => flat(uri).slice(0, flat(uri).lastIndexOf('/'));
/** What another app hands over has this many bytes. */
const FOREIGN_SIZE = 2048;

export class Storage {
  /** Each file's bytes; null stands for a folder. */
  private entries = new Map<string, Uint8Array | null>();

  has(uri: string): boolean {
    return this.entries.has(flat(uri)) || OWN.test(flat(uri));
  }

  bytesOf(uri: string): Uint8Array | null {
    return this.entries.get(flat(uri)) ?? (uri.startsWith('content:') ? new Uint8Array(FOREIGN_SIZE) : null);
  }

  makeFolder(uri: string): void {
    for (let at = flat(uri); at && !this.has(at); at = folderOf(at)) this.entries.set(at, null);
  }

  write(uri: string, bytes: Uint8Array): string {
    this.makeFolder(folderOf(uri));
    this.entries.set(flat(uri), bytes);
    return uri;
  }

  delete(uri: string): void {
    for (const one of this.within(uri)) this.entries.delete(one);
    this.entries.delete(flat(uri));
  }

  /** Everything in a folder, however deep. */
  within(uri: string): string[] {
    return [...this.entries.keys()].filter((one) => one.startsWith(`${flat(uri)}/`));
  }

  isFolder(uri: string): boolean {
    return this.has(uri) && !this.entries.get(flat(uri));
  }

  childrenOf(uri: string): string[] {
    return this.within(uri).filter((one) => folderOf(one) === flat(uri));
  }
}

interface Options {
  storage: Storage;
  /** The class that the app's engine gives to native objects. */
  Base: new () => object;
  fail: (text: string) => Error;
  own: (value: Any) => Any;
  note: (...told: unknown[]) => void;
}

/** What the file package asks of the phone, with the failures that it tells. */
export function fileClasses({ storage, Base, fail, own, note }: Options) {
  abstract class Entry extends Base {
    protected place: string;
    constructor(uri: string) {
      super();
      this.place = String(uri);
    }
    get uri(): string {
      return this.place;
    }
    abstract exists: boolean;
    validatePath(): void {}
    mustExist(): void {
      if (!this.exists) throw fail(`${this.uri} does not exist`);
    }
    delete(): void {
      this.mustExist();
      storage.delete(this.uri);
    }
    mayCreate({ intermediates = false } = {}): void {
      if (!intermediates && !storage.has(folderOf(this.uri))) throw fail(`The folder of ${this.uri} does not exist`);
    }
  }

  class FileSystemDirectory extends Entry {
    get exists(): boolean {
      return storage.isFolder(this.uri);
    }
    get size(): number {
      return storage.within(this.uri).reduce((sum, one) => sum + (storage.bytesOf(one)?.length ?? 0), 0);
    }
    info() {
      return own({ exists: this.exists, uri: this.uri });
    }
    create(options: { idempotent?: boolean; overwrite?: boolean; intermediates?: boolean } = {}): void {
      if (this.exists && !options.idempotent && !options.overwrite) throw fail(`${this.uri} already exists`);
      this.mayCreate(options);
      storage.makeFolder(this.uri);
    }
    listAsRecords() {
      return own(storage.childrenOf(this.uri).map((uri) => ({ uri, isDirectory: storage.isFolder(uri) })));
    }
  }

  class FileSystemFile extends Entry {
    get modificationTime(): number {
      return Date.now();
    }
    get exists(): boolean {
      return storage.bytesOf(this.uri) !== null;
    }
    get size(): number {
      return storage.bytesOf(this.uri)?.length ?? 0;
    }
    info() {
      return own({ exists: this.exists, size: this.size });
    }
    create(options: { overwrite?: boolean; intermediates?: boolean } = {}): void {
      if (this.exists && !options.overwrite) throw fail(`${this.uri} already exists`);
      this.mayCreate(options);
      storage.write(this.uri, new Uint8Array());
    }
    async write(data: string | Uint8Array, { encoding = 'utf8' } = {}): Promise<void> {
      storage.write(this.uri, typeof data === 'string' ? Buffer.from(data, encoding as BufferEncoding) : data.slice());
    }
    async bytes(): Promise<Uint8Array> {
      this.mustExist();
      return storage.bytesOf(this.uri)!;
    }
    async base64(): Promise<string> {
      return Buffer.from(await this.bytes()).toString('base64');
    }
    async copy(to: FileSystemFile, { overwrite = false } = {}): Promise<void> {
      const bytes = await this.bytes();
      to.mayCreate();
      if (to.exists && !overwrite) throw fail(`${to.uri} already exists`);
      storage.write(to.uri, bytes);
    }
    async move(to: FileSystemFile, options = {}): Promise<void> {
      await this.copy(to, options);
      storage.delete(this.uri);
      this.place = to.uri;
    }
    open() {
      this.mustExist();
      const bytes = storage.bytesOf(this.uri)!;
      return { readBytes: async (length: number) => bytes.slice(0, length), close() {} };
    }
    async canPreview(): Promise<boolean> {
      return this.exists;
    }
    async preview(options: object): Promise<void> {
      this.mustExist();
      note('preview', this.uri, { ...options });
    }
  }

  return { FileSystemDirectory, FileSystemFile };
}
