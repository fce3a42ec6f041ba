import { createContext, type ReactNode, type RefObject, use, useEffect, useEffectEvent, useRef } from 'react';
import type { ViewInstance } from 'react-native';

const Show = createContext<((view: ViewInstance) => void) | null>(null);

interface FormSightProps {
  scrollTo: (view: ViewInstance) => void;
  children: ReactNode;
}

/** Lets errors in a form scroll into view. */
export function FormSight({ scrollTo, children }: FormSightProps) {
  const asked = useRef(false);
  const show = (view: ViewInstance) => {
    // With several errors, show the first one.
    if (asked.current) return;
    asked.current = true;
    requestAnimationFrame(() => {
      asked.current = false;
      scrollTo(view);
    });
  };
  return <Show value={show}>{children}</Show>;
}

/** Scrolls the form to the view when `text` changes, unless the user is typing in it. */
export function useFormSight(
  view: RefObject<ViewInstance | null>,
  text: string | null | undefined,
  writing = false,
): void {
  const show = use(Show);
  const showView = useEffectEvent(() => {
    if (view.current && !writing) show?.(view.current);
  });
  useEffect(() => {
    if (text) showView();
  }, [text]);
}
