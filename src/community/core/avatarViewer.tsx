/** The full-screen viewer of a member's profile photos. Nothing opens it yet. */
export function AvatarViewerHost() {
  return null;
}
