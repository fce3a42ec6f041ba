import type { ViewProps } from 'react-native';

const stay = (event: { preventDefault(): void }) => event.preventDefault();

/** In a browser the press alone would take the focus, and with it an on-screen keyboard, from the text field. */
export const keepFocus = { onMouseDown: stay } as ViewProps;
