/*
 * Turns pushes into what the user sees. One that arrives while the app runs becomes a list of
 * effects from pushEffects, and each effect is carried out by its entry in the reactions table. A
 * tapped one waits for the sign-in, then either opens a call or navigates to the route from
 * notificationTapHref. wirePush connects both paths, and the call and token events, to the native
 * module.
 */
import { type Href, router } from 'expo-router';
import { registerPush } from '@/account/core/pushRegistration';
import { bumpReportUnseen } from '@/account/core/reportTarget';
import { isPersonal } from '@/api/accountRules';
import { useSession } from '@/api/sessionStore';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { withCalls } from '@/calls/core/loadCalls';
import { realtime } from '@/chat/engine/realtime/realtime';
import { useThreads } from '@/chat/engine/threads/threads';
import { refreshCommunityUnread } from '@/community/core/communityCore';
import { MireloNative } from '@/platform/mireloNative';
import { toast } from '@/services/toastStore';
import { whenSignedIn } from '@/services/whenSignedIn';
import { celebrateBadge } from '@/ui/badges/badgeCelebration';
import { haptic } from '@/ui/uiKit';
import { callIn, type PushEffect, type PushToast, pushEffects } from './pushEffects';
import { notificationTapHref, type PushPayload } from './pushRoutes';

export type { PushPayload } from './pushRoutes';

/** Older taps are ignored. */
const TAP_LIFE_MS = 600_000;

/** A tapped notice. */
export interface NotificationResponse {
  data?: PushPayload;
  /** "accept" when the call notice's answer button was pressed. */
  action?: string;
  /** When it was tapped, in milliseconds since 1970. */
  at?: number;
}

/**
 * Read at each use, because the account can change while the app runs.
 */
const personalNow = () => isPersonal(useSession.getState().me);

/**
 * With reuse the router may go to a screen that is already there; push puts another one on top.
 * Without a route the toast gets no handler and no button.
 */
function showPushToast({ route, reuse, label, ...text }: PushToast): void {
  const open = route ? () => (reuse ? router.navigate(route as Href) : router.push(route as Href)) : undefined;
  toast.show({ kind: 'info', ...text, ...(open && { onPress: open, action: { label, onPress: open } }) });
}

/**
 * The mapped type demands an entry for each kind of effect, so a new kind without a reaction does
 * not compile.
 */
const reactions: { [Name in PushEffect['do']]: (effect: Extract<PushEffect, { do: Name }>) => void } = {
  resync: () => realtime.resync(),
  forgetMessages: ({ conversation, ids }) => useThreads.getState().removeLocal(conversation, ids),
  clearNotices: ({ conversation }) => MireloNative.clearConversationNotifications(conversation),
  openCall: ({ call }) => withCalls((calls) => calls.openFromLink(call)),
  endCall: ({ id }) => withCalls((calls) => calls.onCallEndedPush(id)),
  refreshBusiness: ({ names }) => invalidateBiz(...names),
  refreshCommunity: () => refreshCommunityUnread(true),
  countReport: () => bumpReportUnseen(),
  vibrate: () => haptic.medium(),
  celebrate: ({ subtitle, badge }) => celebrateBadge(subtitle, badge ? { key: badge } : undefined),
  toast: ({ toast }) => showPushToast(toast),
};

/** Handles a push that arrives while the app runs. */
export function handleForegroundPush(payload: PushPayload): void {
  // Until the session is ready a missing token does not yet mean signed out, so such a push goes
  // through.
  const { ready, token } = useSession.getState();
  // It was on its way as the account signed out.
  if (ready && !token) return;
  // TypeScript cannot tie the looked-up function to the same effect, hence the cast; the table's
  // type guarantees the match.
  for (const effect of pushEffects(payload, personalNow())) reactions[effect.do](effect as never);
}

/** Opens the screen of a tapped notice, after sign-in. */
export async function handleNotificationResponse({ data = {}, action, at }: NotificationResponse): Promise<void> {
  // Checked before the wait, so time spent signing in does not count. A tap without a time passes
  // at any age.
  if (at && Date.now() - at > TAP_LIFE_MS) return;
  if (!(await whenSignedIn())) return;
  if (data.type === 'call') {
    // An empty name falls back to the body as well. If no call can be read from the data, nothing
    // opens, not even a screen.
    const call = callIn(data, data.name || data.body);
    if (call) withCalls((calls) => calls.openFromLink({ ...call, answer: action === 'accept' }));
    return;
  }
  // The account is read after the wait, since it may have changed or arrived meanwhile.
  const route = notificationTapHref(data, personalNow());
  // Runs even when there is no route, and before the navigation, so that fetching does not wait
  // for the screen.
  if (data.type === 'message' || data.type === 'request') realtime.resync();
  if (route) router.navigate(route as Href);
}

let wired = false;

/** Subscribes to the native module's events. Called once. */
export function wirePush(): void {
  // A second subscription would handle each event twice, for example with doubled vibration.
  if (wired) return;
  wired = true;
  MireloNative.onPushToken(() => void registerPush());
  MireloNative.onPush(handleForegroundPush);
  MireloNative.onCallAction((action) => withCalls((calls) => calls.onNativeAction(action)));
  MireloNative.onVoipToken(() => void registerPush());
  MireloNative.onCallKit((event) => withCalls((calls) => calls.onCallKit(event)));
  MireloNative.onNotificationResponse((response: NotificationResponse) => void handleNotificationResponse(response));
}
