/*
 * Saves one switch of a topic: the cached settings show it at once, then it is sent, and the
 * server's answer confirms it or a failure takes it back. The order of these steps is left to
 * choose, which gets the functions for each of them from here.
 */
import { errorMessage, getApi } from '@/api/apiFactory';
import type { NotificationChannelKey, NotificationSettings } from '@/api/records/business';
import { putAnswer } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { choose } from '@/services/lastChoice';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';

/**
 * The tenant is part of the key, so that each business's settings have a cache entry of their own.
 */
export const topicsKey = (tenant: number | null) => ['notification-settings', tenant] as const;

interface Shown {
  on: boolean;
  updated_at?: string | null;
}

/** Turns a topic's notices on or off, on the phone or in the inbox. */
export function chooseTopic(topic: string, field: NotificationChannelKey, value: boolean): Promise<void> {
  // Read once, at the tap, so that a late answer still goes to the entry of the business it was
  // meant for.
  const queryKey = topicsKey(useSession.getState().tenantOverride);
  const stateIn = ({ categories, updated_at }: NotificationSettings): Shown => ({
    on: categories.some((one) => one.key === topic && one[field]),
    updated_at,
  });
  return choose<boolean, Shown, Shown>(`topic ${topic} ${field}`, {
    // Each answer holds the state of all topics.
    line: 'topics',
    value,
    before: { on: !value },
    meanwhile: { on: value },
    // Sets just this topic's field, though an answer describes all topics. If stock and messages
    // are turned off in a row, the answer for stock still has messages on and would flip that
    // switch back. The local states carry no updated_at, so the held time stays until an answer
    // brings a new one.
    show: ({ on, ...saved }) =>
      putAnswer<NotificationSettings>(
        queryKey,
        (held) =>
          held && {
            ...held,
            ...saved,
            categories: held.categories.map((one) => (one.key === topic ? { ...one, [field]: on } : one)),
          },
      ),
    send: async (on) =>
      stateIn(await getApi().updateNotificationSettings({ categories: { [topic]: { [field]: on } } })),
    // Only the inbox field affects what the inbox lists, so a push switch leaves its cached data
    // alone.
    done: () => field === 'inbox' && invalidateBiz('inbox'),
    failed(error) {
      haptic.error();
      toast.error('Kaydedilemedi', errorMessage(error));
    },
  });
}
