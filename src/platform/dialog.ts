import type { RefObject } from 'react';
import type { ModalProps, ViewInstance, ViewProps } from 'react-native';

// Keyboard and screen reader support for panels. Phones provide most of it themselves.

/** Modal props that let the Tab key leave the window. */
export const tabLeaves: Partial<ModalProps> = {};

/** Props for a covered view: keys and screen readers skip it. */
export const covered: ViewProps = { importantForAccessibility: 'no-hide-descendants' };

/** While `open`, keys and screen readers skip the layer's siblings. */
export function useCoversSiblings(_layer: RefObject<ViewInstance | null>, _open: boolean): void {}
