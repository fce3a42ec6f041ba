/** The colours of the signed-out pages, which are darker than the rest of the app. */
export const ON = {
  bg: '#07060b',
  text: '#f4f4f5',
  muted: '#a1a1aa',
  faint: '#8b8b94',
  soft: '#d4d4d8',
  link: '#c4b5fd',
  field: '#131317',
  green: '#6ee7b7',
} as const;
