/** Stands in for the update prompts. */
export function UpdateHost() {
  return null;
}
