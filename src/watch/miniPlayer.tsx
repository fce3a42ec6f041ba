/** The floating player of a video that is watched together. There is none yet. */
export function MiniPlayerHost() {
  return null;
}
