/** Stands in for the full-screen viewer of a member's profile photos. */
export function AvatarViewerHost() {
  return null;
}
