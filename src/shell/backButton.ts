import { type Href, router } from 'expo-router';
import { homePath, isPersonal } from '@/api/accountRules';
import { useSession } from '@/api/sessionStore';
import { useCall } from '@/calls/core/callStore';
import { withCalls } from '@/calls/core/loadCalls';
import { closeApp } from '@/platform/backButton';
import { MireloNative } from '@/platform/mireloNative';
import { logError, setErrorRoute } from '@/services/errorLog';
import { closeTopOverlay, hasOverlay } from '@/services/overlayStack';
import { haptic } from '@/ui/uiKit';
import { type BackInput, decideBack, EXIT_WINDOW_MS, exitGuardInitial, exitGuardStep, exitHintText } from './backRules';

/** Longer than the exit guard's window, so that the hint stays while presses count. */
const HINT_MS = EXIT_WINDOW_MS + 100;

function canGoBack(): boolean {
  try {
    return router.canGoBack();
  } catch {
    return false;
  }
}

function leaveApp(): void {
  if (!MireloNative.moveTaskToBack()) closeApp();
}

/** Handles the phone's back button. */
export class BackButton {
  private path = '/';
  /** Whose panels a press closes. */
  private screen = '/';
  private guard = exitGuardInitial;
  private lastPopAt = 0;
  private hintTimer: ReturnType<typeof setTimeout> | undefined;

  /** `showHint` gets the exit guard's text, or null when it goes away. */
  constructor(private readonly showHint: (text: string | null) => void) {}

  routeChanged(path: string, screen = path): void {
    this.path = path;
    this.screen = screen;
    setErrorRoute(path);
    this.resetGuard();
  }

  resetGuard(): void {
    this.guard = exitGuardInitial;
    clearTimeout(this.hintTimer);
    this.showHint(null);
  }

  /** Always true, so that the platform's own back handling never runs. */
  press(): true {
    try {
      this.act();
    } catch (error) {
      logError('js', error);
    }
    return true;
  }

  private act(): void {
    const { token, me, lock } = useSession.getState();
    const signedIn = Boolean(token);
    const personal = isPersonal(me);
    // The lock screen covers all screens.
    const locked = signedIn && lock !== null;
    const { phase } = useCall.getState();
    const now = Date.now();
    const input: BackInput = {
      overlay: hasOverlay(this.screen),
      pathname: locked ? homePath(personal) : this.path,
      signedIn,
      personal,
      canGoBack: !locked && canGoBack(),
      call: phase === 'idle' || phase === 'ended' ? phase : 'other',
      now,
      lastPopAt: this.lastPopAt,
    };
    let decision = decideBack(input);
    if (decision !== 'exit-guard') this.resetGuard();
    // Behind other apps a call goes on only where the native module holds it. Elsewhere it stays in the app, whose pill
    // leads back to it.
    if (decision === 'minimise-call' && !MireloNative.moveTaskToBack())
      decision = decideBack({ ...input, call: 'idle' });

    switch (decision) {
      case 'close-overlay':
        closeTopOverlay(this.screen);
        break;
      case 'clear-call':
        withCalls((calls) => calls.clear());
        break;
      case 'pop':
        this.lastPopAt = now;
        router.back();
        break;
      case 'go-home':
        this.lastPopAt = now;
        router.replace(homePath(personal) as Href);
        break;
      case 'exit-guard':
        this.countTowardsExit(now);
        break;
      case 'cooldown':
      case 'minimise-call':
        break;
    }
  }

  private countTowardsExit(now: number): void {
    const { state, remaining, exit } = exitGuardStep(this.guard, now);
    if (exit) {
      this.resetGuard();
      haptic.medium();
      leaveApp();
      return;
    }
    this.guard = state;
    haptic.select();
    this.showHint(exitHintText(remaining));
    clearTimeout(this.hintTimer);
    this.hintTimer = setTimeout(() => this.resetGuard(), HINT_MS);
  }
}
