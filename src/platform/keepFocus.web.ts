import type { ViewProps } from 'react-native';

const stay = (event: { preventDefault(): void }) => event.preventDefault();

/** In a browser, pressing a button would take the focus from the text field. */
export const keepFocus = { onMouseDown: stay } as ViewProps;
