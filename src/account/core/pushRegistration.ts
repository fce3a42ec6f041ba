import { errorMessage, getApi } from '@/api/apiFactory';
import { appVersion } from '@/api/appConfig';
import type { PushOperations } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { MireloNative } from '@/platform/mireloNative';
import { androidLevel, askNotifications } from '@/platform/permissions';

const TOKEN_KEY = 'push.token';
const SECOND_TOKEN_KEY = 'push.voip';
const ASKED_KEY = 'push.asked';

/** The first Android that asks before it shows notices. */
const ASKING_LEVEL = 33;

/** Null in the demo, whose token means nothing to the real server that is still chosen. */
function serverToken(): string | null {
  const { token, demo } = useSession.getState();
  return demo ? null : token;
}

export async function registerPush(): Promise<{ ok: boolean; active?: boolean; error?: string }> {
  if (!serverToken() || !MireloNative.isPushAvailable()) return { ok: false };
  try {
    const pushToken = await MireloNative.getPushToken();
    const { active } = await getApi().registerPush(pushToken, appVersion);
    kv.set(TOKEN_KEY, pushToken);
    return { ok: true, active };
  } catch (error) {
    return { ok: false, error: errorMessage(error) };
  }
}

/** Forgets this phone's registration without a word to the server. */
export function forgetPushLocally(): void {
  kv.remove(TOKEN_KEY);
  kv.remove(SECOND_TOKEN_KEY);
  MireloNative.configureSession(null, null);
  MireloNative.clearAllNotifications();
}

/** Ends the notices of the account that is about to sign out. Never fails. */
export async function unregisterPush(api: PushOperations = getApi()): Promise<void> {
  const withdraw = async (pushToken?: string) => {
    try {
      await api.unregisterPush(pushToken);
    } catch {
      // The end of the session withdraws the phone as well.
    }
  };
  const first = kv.getString(TOKEN_KEY);
  const second = kv.getString(SECOND_TOKEN_KEY);
  const withdrawn = withdraw(first);
  // Without waiting for the answers: on a slow network the next account may have signed in by then.
  forgetPushLocally();
  await withdrawn;
  if (second) await withdraw(second);
}

/** Lets the native side decline calls while no script runs. */
export function syncNativeSession(): void {
  const token = serverToken();
  MireloNative.configureSession(token, token && getApi().declineUrlTemplate());
}

export async function requestNotificationPermission(): Promise<boolean> {
  kv.set(ASKED_KEY, '1');
  if (androidLevel() < ASKING_LEVEL) return MireloNative.areNotificationsEnabled();
  const answer = await askNotifications();
  // The system shows its question no more: its settings are the only way left.
  if (answer === 'never_ask_again') MireloNative.openNotificationSettings();
  return answer === 'granted';
}

export const shouldAskNotifications = (): boolean =>
  MireloNative.available && !MireloNative.areNotificationsEnabled() && kv.getString(ASKED_KEY) !== '1';
