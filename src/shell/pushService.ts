import { type Href, router } from 'expo-router';
import { bumpReportUnseen } from '@/account/reportTarget';
import { isPersonal } from '@/api/accountRules';
import { errorMessage, getApi } from '@/api/apiFactory';
import { appVersion } from '@/api/appConfig';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { invalidateBiz } from '@/business/kit/bizRoutes';
import { loadCalls } from '@/calls/loadCalls';
import { whenSignedIn } from '@/calls/whenSignedIn';
import { realtime } from '@/chat/engine/realtime/realtime';
import { useThreads } from '@/chat/engine/threads/threads';
import { refreshCommunityUnread } from '@/community/core/communityCore';
import { MireloNative } from '@/platform/mireloNative';
import { androidLevel, askNotifications } from '@/platform/permissions';
import { toast } from '@/services/toastStore';
import { celebrateBadge } from '@/ui/badgeCelebration';
import { haptic } from '@/ui/uiKit';
import { callIn, type PushEffect, type PushToast, pushEffects } from './pushEffects';
import { notificationTapHref, type PushPayload } from './pushRoutes';

export { deletedIds } from './pushEffects';
export type { PushPayload } from './pushRoutes';

const TOKEN_KEY = 'push.token';
const SECOND_TOKEN_KEY = 'push.voip';
const ASKED_KEY = 'push.asked';

/** The first Android that asks before it shows notices. */
const ASKING_LEVEL = 33;
/** A tap older than this was meant for another moment. */
const TAP_LIFE_MS = 600_000;

/** A tapped notice. */
export interface NotificationResponse {
  data?: PushPayload;
  /** "accept" when the call notice's answer button was pressed. */
  action?: string;
  /** When it was tapped, in milliseconds since 1970. */
  at?: number;
}

const personalNow = () => isPersonal(useSession.getState().me);

// Registration ---------------------------------------------------------------

/** The token of a real server. The demo's opens nothing, and the chosen server's address outlives its start. */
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
export async function unregisterPush(): Promise<void> {
  const api = getApi();
  const withdraw = async (pushToken?: string) => {
    try {
      await api.unregisterPush(pushToken);
    } catch {
      // The server drops the phone with its session, too.
    }
  };
  const first = kv.getString(TOKEN_KEY);
  const second = kv.getString(SECOND_TOKEN_KEY);
  const withdrawn = withdraw(first);
  // Not after the answers: on a slow network the next account may have signed in by then.
  forgetPushLocally();
  await withdrawn;
  if (second) await withdraw(second);
}

/** Lets the native side decline calls while no script runs. */
export function syncNativeSession(): void {
  const token = serverToken();
  MireloNative.configureSession(token, token && getApi().declineUrlTemplate());
}

// Permission -----------------------------------------------------------------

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

// Pushes and taps ------------------------------------------------------------

function showPushToast({ route, reuse, label, ...text }: PushToast): void {
  const open = route ? () => (reuse ? router.navigate(route as Href) : router.push(route as Href)) : undefined;
  toast.show({ kind: 'info', ...text, ...(open && { onPress: open, action: { label, onPress: open } }) });
}

const reactions: { [Name in PushEffect['do']]: (effect: Extract<PushEffect, { do: Name }>) => void } = {
  resync: () => realtime.resync(),
  forgetMessages: ({ conversation, ids }) => useThreads.getState().removeLocal(conversation, ids),
  clearNotices: ({ conversation }) => MireloNative.clearConversationNotifications(conversation),
  openCall: ({ call }) => loadCalls().openFromLink(call),
  endCall: ({ id }) => loadCalls().onCallEndedPush(id),
  refreshBusiness: ({ names }) => invalidateBiz(...names),
  refreshCommunity: () => refreshCommunityUnread(true),
  countReport: () => bumpReportUnseen(),
  vibrate: () => haptic.medium(),
  celebrate: ({ subtitle, badge }) => celebrateBadge(subtitle, badge ? { key: badge } : undefined),
  toast: ({ toast }) => showPushToast(toast),
};

/** Reacts to a push that reached the running app, in front or not. */
export function handleForegroundPush(payload: PushPayload): void {
  for (const effect of pushEffects(payload, personalNow())) reactions[effect.do](effect as never);
}

/** Opens what a tapped notice tells of, once somebody is signed in. */
export async function handleNotificationResponse({ data = {}, action, at }: NotificationResponse): Promise<void> {
  if (at && Date.now() - at > TAP_LIFE_MS) return;
  if (!(await whenSignedIn())) return;
  if (data.type === 'call') {
    const call = callIn(data, data.name || data.body);
    if (call) loadCalls().openFromLink({ ...call, answer: action === 'accept' });
    return;
  }
  const route = notificationTapHref(data, personalNow());
  if (data.type === 'message' || data.type === 'request') realtime.resync();
  if (route) router.navigate(route as Href);
}

let wired = false;

/** Listens to the native side, once for the life of the app. */
export function wirePush(): void {
  if (wired) return;
  wired = true;
  MireloNative.onPushToken(() => void registerPush());
  MireloNative.onPush(handleForegroundPush);
  MireloNative.onCallAction((action) => loadCalls().onNativeAction(action));
  MireloNative.onVoipToken(() => void registerPush());
  MireloNative.onCallKit((event) => loadCalls().onCallKit(event));
  MireloNative.onNotificationResponse((response: NotificationResponse) => void handleNotificationResponse(response));
}
