import { createContext, type ReactNode, type RefObject, use, useEffect, useEffectEvent, useRef } from 'react';
import type { ViewInstance } from 'react-native';

const Show = createContext<((view: ViewInstance) => void) | null>(null);

interface FormSightProps {
  scrollTo: (view: ViewInstance) => void;
  children: ReactNode;
}

/** Lets what is wrong with a form scroll itself into sight. */
export function FormSight({ scrollTo, children }: FormSightProps) {
  const asked = useRef(false);
  const show = (view: ViewInstance) => {
    // Of several wrong fields, the first one is shown.
    if (asked.current) return;
    asked.current = true;
    requestAnimationFrame(() => {
      asked.current = false;
      scrollTo(view);
    });
  };
  return <Show value={show}>{children}</Show>;
}

/** Scrolls a form to the view when there is a new text to read in it, unless the user is writing there. */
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
