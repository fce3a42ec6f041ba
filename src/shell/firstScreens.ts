import { isPersonal } from '@/api/accountRules';
import { introStep } from '@/api/introFlags';
import { useSession } from '@/api/sessionStore';
import { loadDemo } from '@/demo/loadDemo';
import { addressedScreens, fetchScreens } from '@/platform/screenFiles';

/** What this start shows, as far as the kept settings tell. */
function firstScreen(): string {
  const { me } = useSession.getState();
  if (me) return isPersonal(me) ? '(tabs)/mesajlar' : '(tabs)/index';
  return introStep() ? 'karsilama' : 'giris';
}

function startsInDemo(): boolean {
  const { demo, server } = useSession.getState();
  return demo || server === 'demo';
}

/**
 * The code that the first screen needs beyond the root, asked for while the rest of the app still gets ready.
 * Never fails: a screen that did not come is asked for again when it is drawn.
 */
export const firstScreens: Promise<unknown> = Promise.allSettled([
  fetchScreens([firstScreen(), ...addressedScreens()]),
  startsInDemo() && loadDemo(),
]);
