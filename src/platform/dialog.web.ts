import { type RefObject, useEffect } from 'react';
import type { ModalProps, ViewInstance, ViewProps } from 'react-native';

/**
 * `Modal` has an element at each end that sends the focus back, so that Tab never reaches the address bar. They are
 * not needed: `Modal` also takes the focus back from the page below.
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
    // What follows this layer lies over it: another panel that may open from here.
    const siblings = [...view.parentElement!.children];
    const beneath = siblings
      .slice(0, siblings.indexOf(view))
      .filter((one): one is HTMLElement => one instanceof HTMLElement && !one.inert);
    for (const one of beneath) one.inert = true;
    return () => {
      for (const one of beneath) one.inert = false;
      if (opener instanceof HTMLElement && document.activeElement === document.body) opener.focus();
    };
  }, [layer, open]);
}
