import { router } from 'expo-router';
import { errorMessage, getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { ConversationPrefs, ConversationSummary, MuteDuration } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { SOUND_LABELS } from '@/chat/engine/config/proChatSettings';
import { useThreads } from '@/chat/engine/threads/threads';
import { newestGuard, sendInOrder } from '@/services/sendInOrder';
import { toast } from '@/services/toastStore';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { Archive, ArchiveRestore, Bell, BellOff, CheckCheck, FolderPlus, Mail, Music, Pin, PinOff } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { isMutedNow, MUTE_OPTIONS } from './chatOptions';
import {
  ARCHIVED_KEY,
  markConversationRead,
  patchConversation,
  refreshConversations,
  repairConversations,
  useChatCounts,
} from './conversationList';
import { conversationTitle, looksUnread } from './conversationRules';

type RowChange = (row: ConversationSummary) => ConversationSummary;

interface Change<Answer> {
  shown: RowChange;
  /** Sets a value: twice is the same as once. */
  send(): Promise<Answer>;
  /** The row as the server's answer has it. */
  answered(answer: Answer): RowChange;
}

/**
 * Changes a row at once, and sends the change after the row's earlier ones. On failure it restores the row, shows why
 * and gives null.
 */
async function changeRow<Answer extends { total?: number }>(
  conversation: ConversationSummary,
  { shown, send, answered }: Change<Answer>,
): Promise<Answer | null> {
  const { id } = conversation;
  const isCurrent = sessionGuard();
  const line = `row ${id}`;
  const isNewest = newestGuard(line);
  const show = (change: RowChange) => isNewest() && patchConversation(id, change);

  show(shown);
  try {
    const answer = await sendInOrder(line, async () => {
      if (!isCurrent()) return null;
      // A connection that breaks loses answers, too.
      return send().catch((error) => {
        if (isCurrent() && error instanceof ApiError && error.code === 'network') return send();
        throw error;
      });
    });
    if (!answer || !isCurrent()) return null;
    useChatCounts.getState().set({ total: answer.total });
    show(answered(answer));
    return answer;
  } catch (error) {
    if (!isCurrent()) return null;
    show(() => conversation);
    toast.error('Yapılamadı', errorMessage(error));
    await repairConversations();
    return null;
  }
}

/** The row as it will look once the server has taken the change. */
function withPrefs(row: ConversationSummary, { archived, pinned, ...same }: ConversationPrefs): ConversationSummary {
  return {
    ...row,
    ...same,
    ...(archived !== undefined && { user_archived: archived }),
    ...(pinned !== undefined && { pinned, pinned_at: pinned ? new Date().toISOString() : null }),
  };
}

/** Changes the user's own settings of a conversation: on screen at once, and back when the server refuses. */
export async function setPrefs(
  conversation: ConversationSummary,
  change: ConversationPrefs,
  text?: string,
): Promise<void> {
  const isCurrent = sessionGuard();
  const answer = await changeRow(conversation, {
    shown: (row) => withPrefs(row, change),
    send: () => getApi().prefs(conversation.id, change),
    // The rest of the answer may be older than the row: a message may have come meanwhile.
    answered:
      ({ conversation: { pinned, pinned_at, user_archived, marked_unread, sound } }) =>
      (row) => ({ ...row, pinned, pinned_at, user_archived, marked_unread, sound }),
  });
  if (!answer) return;
  if (text) toast.success(text);
  await refreshConversations();
  if (isCurrent()) queryClient.invalidateQueries({ queryKey: ARCHIVED_KEY });
}

export function togglePin(conversation: ConversationSummary): Promise<void> {
  haptic.medium();
  const { pinned = false } = conversation;
  return setPrefs(conversation, { pinned: !pinned }, pinned ? 'Sabitleme kaldırıldı' : 'Sohbet sabitlendi');
}

export function toggleArchive(conversation: ConversationSummary): Promise<void> {
  haptic.medium();
  const { user_archived: archived = false } = conversation;
  return setPrefs(conversation, { archived: !archived }, archived ? 'Arşivden çıkarıldı' : 'Arşivlendi');
}

export async function toggleRead(conversation: ConversationSummary): Promise<void> {
  haptic.select();
  if (!looksUnread(conversation)) return setPrefs(conversation, { marked_unread: true });

  const isCurrent = sessionGuard();
  await markConversationRead(conversation.id);
  if (conversation.marked_unread && isCurrent()) await setPrefs(conversation, { marked_unread: false });
}

/** Mutes for a while, or with null ends the mute. */
export async function mute(conversation: ConversationSummary, value: MuteDuration | null): Promise<void> {
  const { id } = conversation;
  const answer = await changeRow(conversation, {
    shown: (row) => ({ ...row, muted: value !== null, muted_until: null }),
    send: () => (value ? getApi().mute(id, true, value) : getApi().mute(id, false)),
    answered:
      ({ muted, muted_until }) =>
      (row) => ({ ...row, muted, muted_until }),
  });
  if (!answer) return;
  const { muted } = answer;
  await useThreads.getState().patchDetail(id, { muted, muted_until: answer.muted_until });
  if (muted) toast.info('Sohbet sessize alındı', muteEffect(value));
  else toast.info('Sohbetin sesi açıldı');
}

function muteEffect(value: MuteDuration | null): string {
  const option = MUTE_OPTIONS.find((one) => one.value === value && value !== 'forever');
  return option
    ? `${option.label} boyunca bildirim gelmez.`
    : 'Siz açana kadar bildirim gelmez. Bahsetmeler yine bildirilir.';
}

export function showMuteSheet(conversation: ConversationSummary, pro: boolean): void {
  if (isMutedNow(conversation)) {
    mute(conversation, null);
    return;
  }
  if (!pro) {
    mute(conversation, 'forever');
    return;
  }
  actionSheet.show({
    title: 'Ne kadar sessiz kalsın?',
    message: 'Bahsetmeler (@ad) sessizde de bildirilir.',
    options: MUTE_OPTIONS.map(({ value, label }) => ({
      label,
      icon: BellOff,
      onPress: () => mute(conversation, value),
    })),
  });
}

export function showSoundSheet(conversation: ConversationSummary, sounds: readonly string[]): void {
  const option = (sound: string | null, label: string, text: string): ActionSheetOption => ({
    label,
    chosen: (conversation.sound || null) === sound,
    icon: Music,
    onPress: () => setPrefs(conversation, { sound }, text),
  });
  const own = sounds.filter((sound) => sound !== 'default');
  actionSheet.show({
    title: 'Bu sohbetin bildirim sesi',
    options: [
      option(null, 'Genel ayar', 'Genel ses kullanılacak'),
      ...own.map((sound) => {
        const label = SOUND_LABELS[sound] ?? sound;
        return option(sound, label, `Ses: ${label}`);
      }),
    ],
  });
}

export interface ChatMenuOptions {
  /** The server offers the advanced chat features. */
  pro: boolean;
  /** The user owns the platform, and keeps no order of their own in its conversations. */
  platform: boolean;
  sounds: readonly string[];
}

/** The long-press menu of a conversation. */
export function showChatMenu(conversation: ConversationSummary, { pro, platform, sounds }: ChatMenuOptions): void {
  const { kind, pinned, user_archived } = conversation;
  const canArrange = pro && !platform;
  const canSound = kind !== 'self';
  const muted = isMutedNow(conversation);
  const options: (ActionSheetOption | false)[] = [
    canArrange && {
      label: pinned ? 'Sabitlemeyi kaldır' : 'Sabitle',
      icon: pinned ? PinOff : Pin,
      onPress: () => togglePin(conversation),
    },
    looksUnread(conversation)
      ? { label: 'Okundu olarak işaretle', icon: CheckCheck, onPress: () => toggleRead(conversation) }
      : pro && { label: 'Okunmadı olarak işaretle', icon: Mail, onPress: () => toggleRead(conversation) },
    canSound && {
      label: muted ? 'Sesi aç' : 'Sessize al…',
      icon: muted ? Bell : BellOff,
      onPress: () => showMuteSheet(conversation, pro),
    },
    pro &&
      canSound && {
        label: 'Bildirim sesi',
        icon: Music,
        onPress: () => showSoundSheet(conversation, sounds),
      },
    canArrange && {
      label: user_archived ? 'Arşivden çıkar' : 'Arşivle',
      icon: user_archived ? ArchiveRestore : Archive,
      onPress: () => toggleArchive(conversation),
    },
    canArrange && { label: 'Klasöre ekle…', icon: FolderPlus, onPress: () => router.push('/klasor') },
  ];
  actionSheet.show({ title: conversationTitle(conversation), options: options.filter((option) => option !== false) });
}
