import { isPersonal } from '@/api/accountRules';
import { loadDemo, provideDemoLoader } from '@/api/apiFactory';
import { introStep } from '@/api/introFlags';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { loadDemoBackEnd } from '@/demo/loadDemo';
import { addressedScreens, fetchScreens } from '@/platform/screenFiles';

/** The start waits this long for the first screen's code. */
const SCREENS_LIMIT_MS = 8000;
/** The demo needs its back end, so it gets more time. */
const DEMO_LIMIT_MS = 15_000;

provideDemoLoader(loadDemoBackEnd);

/** The first screen, as far as address and stored session tell. */
function likelyScreens(): string[] {
  const { me } = useSession.getState();
  const addressed = addressedScreens();
  // Signed out, most addresses lead to the first page instead.
  if (!me) return [introStep() ? 'karsilama' : 'giris', ...addressed];
  return addressed.length ? addressed : [isPersonal(me) ? '(tabs)/mesajlar' : '(tabs)/index'];
}

/** Loads the demo's back end. If that fails, demo mode ends, since nothing in it would work. */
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
 * Loads the code of the first screen early. Always resolves: missing code is requested again when the screen is drawn.
 */
const firstScreens: Promise<unknown> = Promise.allSettled([
  within(SCREENS_LIMIT_MS, fetchScreens(likelyScreens())),
  prepareDemo(),
]);

// Not only once the layout is drawn: the session is read while the other modules run and the router draws its own parts.
void useSession.getState().bootstrap(firstScreens);
