import { create } from 'zustand';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { NotificationChannelKey, NotificationSettings, NotificationTopic } from '@/api/records/business';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { useSession, whenSignedOut } from '@/api/sessionStore';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';

export interface Choice {
  topic: string;
  field: NotificationChannelKey;
  value: boolean;
}

export const topicsKey = (tenant: number | null) => ['notification-settings', tenant] as const;

/** What the user has chosen and the server has not confirmed yet, oldest first. */
export const useTopicChoices = create<{ open: readonly Choice[] }>()(() => ({ open: [] }));

const isSame = (one: Choice) => (other: Choice) => one.topic === other.topic && one.field === other.field;
const forget = () => useTopicChoices.setState({ open: [] });
const drop = (choice: Choice) =>
  useTopicChoices.setState(({ open }) => ({ open: open.filter((other) => other !== choice) }));

// The choices belong to one account in one business.
whenSignedOut(forget);
useSession.subscribe((now, before) => {
  if (now.tenantOverride !== before.tenantOverride) forget();
});

/** The topic as the user has set it. */
export function chosenTopic(topic: NotificationTopic, open: readonly Choice[]): NotificationTopic {
  const own = open.filter((choice) => choice.topic === topic.key);
  return own.length ? { ...topic, ...Object.fromEntries(own.map(({ field, value }) => [field, value])) } : topic;
}

let isSending = false;

/**
 * Shows a choice at once and sends it. One request is under way at a time, so that answers cannot overtake each other,
 * and a switch that is turned again meanwhile ends as it was left.
 */
export async function chooseTopic(choice: Choice): Promise<void> {
  useTopicChoices.setState(({ open }) => ({ open: [...open.filter((other) => !isSame(choice)(other)), choice] }));
  if (isSending) return;
  isSending = true;
  for (let next = first(); next; next = first()) await send(next);
  isSending = false;
}

const first = (): Choice | undefined => useTopicChoices.getState().open[0];

async function send(choice: Choice): Promise<void> {
  const isSameSession = sessionGuard();
  const tenant = useSession.getState().tenantOverride;
  const isCurrent = () => isSameSession() && useSession.getState().tenantOverride === tenant;
  const key = topicsKey(tenant);
  const { topic, field, value } = choice;
  try {
    const answer = await getApi().updateNotificationSettings({ categories: { [topic]: { [field]: value } } });
    if (!isCurrent()) return;
    // A look at the server that began earlier would bring the old state back.
    await queryClient.cancelQueries({ queryKey: key });
    queryClient.setQueryData<NotificationSettings>(key, answer);
    if (field === 'inbox') invalidateBiz('inbox');
  } catch (error) {
    const isWanted = useTopicChoices.getState().open.includes(choice);
    if (!isCurrent() || !isWanted) return;
    haptic.error();
    toast.error('Kaydedilemedi', errorMessage(error));
    // Without an answer it may have been saved all the same.
    void queryClient.invalidateQueries({ queryKey: key });
  } finally {
    drop(choice);
  }
}
