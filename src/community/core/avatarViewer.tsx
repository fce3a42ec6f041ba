export interface AvatarRequest {
  /** May hold empty entries. */
  photos: readonly (string | null | undefined)[];
  name?: string;
  /** Which of the photos is shown first. */
  start?: number;
}

/** Shows a member's profile photos over the whole screen. Nothing is drawn yet. */
export function openAvatar(_request: AvatarRequest): void {}

export function AvatarViewerHost() {
  return null;
}
