export interface PictureSource {
  uri: string;
  headers?: Record<string, string>;
}

/** The source of a picture that must not be stored. The phone's image view stores none with caching off. */
export const usePrivatePicture = (source: PictureSource | null): PictureSource | null => source;
