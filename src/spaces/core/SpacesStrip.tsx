/** The user's spaces, as tiles at the top of the community. Nothing is drawn yet. */
export function SpacesStrip() {
  return null;
}
