import type { ViewProps } from 'react-native';

/** For a view whose buttons serve a text field: a tap on the phone leaves the field its focus and its selection. */
export const keepFocus: ViewProps = {};
