import { type RefObject, useEffect } from 'react';
import type { ModalProps, ViewInstance, ViewProps } from 'react-native';

/**
 * The browser's `Modal` sends the focus back from two guards at its ends, so that nobody gets to the address bar. It
 * also takes it back from the page beneath: that alone is enough.
 */
function openGuards(content: HTMLElement | null): void {
  const trap = content?.parentElement;
  for (const guard of [trap?.previousElementSibling, trap?.nextElementSibling]) {
    guard?.setAttribute('tabindex', '-1');
  }
}

export const tabLeaves = { ref: openGuards } as unknown as Partial<ModalProps>;

export const covered = { inert: true } as ViewProps;

export function useCoversSiblings(layer: RefObject<ViewInstance | null>, open: boolean): void {
  useEffect(() => {
    const view = layer.current as unknown as HTMLElement | null;
    if (!open || !view) return;
    const opener = document.activeElement;
    const beneath = [...view.parentElement!.children].filter(
      (one): one is HTMLElement => one instanceof HTMLElement && one !== view && !one.inert,
    );
    for (const one of beneath) one.inert = true;
    return () => {
      for (const one of beneath) one.inert = false;
      if (opener instanceof HTMLElement && document.activeElement === document.body) opener.focus();
    };
  }, [layer, open]);
}
