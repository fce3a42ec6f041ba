import type { RefObject } from 'react';
import type { ModalProps, ViewInstance, ViewProps } from 'react-native';

// What panels over the app need for keys and screen readers. The phone's own windows bring most of it.

/** Props of a window, so that the Tab key can leave it. */
export const tabLeaves: Partial<ModalProps> = {};

/** Props of a view that another one covers: neither screen readers nor keys reach into it. */
export const covered: ViewProps = { importantForAccessibility: 'no-hide-descendants' };

/** While `open`, keeps keys and screen readers out of what the layer lies over: its siblings. */
export function useCoversSiblings(_layer: RefObject<ViewInstance | null>, _open: boolean): void {}
