import { isPersonal } from '@/api/accountRules';
import { loadDemo, provideDemoLoader } from '@/api/apiFactory';
import { introStep } from '@/api/introFlags';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { loadDemoBackEnd } from '@/demo/loadDemo';
import { addressedScreens, fetchScreens } from '@/platform/screenFiles';

/** Longer than this nobody looks at nothing: what has come by then is shown. */
const SCREENS_LIMIT_MS = 8000;
/** The demo cannot begin without its back end, so a slow network gets more time. */
const DEMO_LIMIT_MS = 15_000;

provideDemoLoader(loadDemoBackEnd);

/** What this start shows, as far as the kept settings tell. */
function firstScreen(): string {
  const { me } = useSession.getState();
  if (me) return isPersonal(me) ? '(tabs)/mesajlar' : '(tabs)/index';
  return introStep() ? 'karsilama' : 'giris';
}

/** Without its back end the demo would fail at every step. It holds nothing of its own, so it can be entered anew. */
async function prepareDemo(): Promise<void> {
  const { demo, server } = useSession.getState();
  if (!demo && server !== 'demo') return;
  try {
    await within(DEMO_LIMIT_MS, loadDemo());
  } catch {
    if (demo) useSession.setState({ demo: false, signOutReason: 'Tanıtım modu yüklenemedi. Yeniden girebilirsiniz.' });
  }
}

/**
 * The code that the first screen needs beyond the root, asked for while the rest of the app still gets ready.
 * Never fails and always ends: a screen that did not come is asked for again when it is drawn.
 */
export const firstScreens: Promise<unknown> = Promise.allSettled([
  within(SCREENS_LIMIT_MS, fetchScreens([firstScreen(), ...addressedScreens()])),
  prepareDemo(),
]);
