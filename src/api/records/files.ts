/** A file on the phone that can be sent to the server. */
export interface LocalFile {
  uri: string;
  name: string;
  /** MIME type. */
  type: string;
}

/** Told the sent fraction of an upload, 0 to 1. */
export type UploadProgress = (fraction: number) => void;
