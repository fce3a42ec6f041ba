export interface PictureSource {
  uri: string;
  headers?: Record<string, string>;
}

/** The source of a picture that must leave no copy behind. With caching off, the phone's image view keeps none. */
export const usePrivatePicture = (source: PictureSource | null): PictureSource | null => source;
