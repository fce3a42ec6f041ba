import type { ViewProps } from 'react-native';

/** Props for buttons of a text field, so that a press does not take its focus. Phones need none. */
export const keepFocus: ViewProps = {};
