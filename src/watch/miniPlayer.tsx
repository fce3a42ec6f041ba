/** Stands in for the floating player of a video that is watched together. */
export function MiniPlayerHost() {
  return null;
}
