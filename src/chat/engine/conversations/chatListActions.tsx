import { router } from 'expo-router';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { ConversationPrefs, ConversationSummary, MuteDuration } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { SOUND_LABELS } from '@/chat/engine/config/proChatSettings';
import { useThreads } from '@/chat/engine/threads/threads';
import { choose } from '@/services/lastChoice';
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

type Fields = Partial<ConversationSummary>;

/** The row's fields that a change is about: the rest of an answer may be older than the row. */
const fieldsOf = (row: Fields, like: Fields): Fields =>
  Object.fromEntries(Object.keys(like).map((name) => [name, row[name as keyof Fields]]));

interface RowChange<Value> {
  value: Value;
  /** The row's fields as they will be once the server has taken the value. */
  meanwhile: Fields;
  send(value: Value): Promise<Fields & { total?: number }>;
  done(): void;
}

/** Changes a row at once, and at the server after the row's earlier changes. */
function changeRow<Value>(conversation: ConversationSummary, { value, meanwhile, send, done }: RowChange<Value>) {
  const { id } = conversation;
  const line = `row ${id}`;
  return choose<Value, Fields, Fields>(`${line} ${Object.keys(meanwhile)}`, {
    value,
    before: fieldsOf(conversation, meanwhile),
    meanwhile,
    show(fields) {
      patchConversation(id, (row) => ({ ...row, ...fields }));
      // The conversation's own page can mute it, too.
      if (fields.muted !== undefined) useThreads.getState().patchDetail(id, fields);
    },
    async send(newest) {
      const { total, ...row } = await send(newest);
      useChatCounts.getState().set({ total });
      return fieldsOf(row, meanwhile);
    },
    done,
    failed(error) {
      toast.error('Yapılamadı', errorMessage(error));
      void repairConversations();
    },
    line,
  });
}

/** Changes one of the user's own settings of a conversation. */
function setPref<Name extends keyof ConversationPrefs>(
  conversation: ConversationSummary,
  name: Name,
  value: ConversationPrefs[Name],
  meanwhile: Fields,
  text?: string,
): Promise<void> {
  return changeRow(conversation, {
    value,
    meanwhile,
    async send(newest) {
      const { conversation: row, total } = await getApi().prefs(conversation.id, { [name]: newest });
      return { ...row, total };
    },
    done() {
      if (text) toast.success(text);
      void refreshConversations();
      void queryClient.invalidateQueries({ queryKey: ARCHIVED_KEY });
    },
  });
}

export function togglePin(conversation: ConversationSummary): Promise<void> {
  haptic.medium();
  const pinned = !conversation.pinned;
  const meanwhile = { pinned, pinned_at: pinned ? new Date().toISOString() : null };
  return setPref(conversation, 'pinned', pinned, meanwhile, pinned ? 'Sohbet sabitlendi' : 'Sabitleme kaldırıldı');
}

export function toggleArchive(conversation: ConversationSummary): Promise<void> {
  haptic.medium();
  const archived = !conversation.user_archived;
  const text = archived ? 'Arşivlendi' : 'Arşivden çıkarıldı';
  return setPref(conversation, 'archived', archived, { user_archived: archived }, text);
}

const mark = (conversation: ConversationSummary, marked_unread: boolean) =>
  setPref(conversation, 'marked_unread', marked_unread, { marked_unread });

export async function toggleRead(conversation: ConversationSummary): Promise<void> {
  haptic.select();
  if (!looksUnread(conversation)) return mark(conversation, true);
  await markConversationRead(conversation.id);
  if (conversation.marked_unread) await mark(conversation, false);
}

/** Mutes for a while, or with null ends the mute. */
export function mute(
  conversation: ConversationSummary,
  value: MuteDuration | null,
  { isTold = true } = {},
): Promise<void> {
  const { id } = conversation;
  return changeRow(conversation, {
    value,
    meanwhile: { muted: value !== null, muted_until: null },
    send: (newest) => (newest ? getApi().mute(id, true, newest) : getApi().mute(id, false)),
    done() {
      if (!isTold) return;
      if (value) toast.info('Sohbet sessize alındı', muteEffect(value));
      else toast.info('Sohbetin sesi açıldı');
    },
  });
}

function muteEffect(value: MuteDuration): string {
  const option = MUTE_OPTIONS.find((one) => one.value === value && value !== 'forever');
  return option
    ? `${option.label} boyunca bildirim gelmez.`
    : 'Siz açana kadar bildirim gelmez. Bahsetmeler yine bildirilir.';
}

/** Asks how long a conversation is to be muted. */
export const askMuteTime = (choose: (value: MuteDuration) => unknown): void =>
  actionSheet.show({
    title: 'Ne kadar sessiz kalsın?',
    message: 'Bahsetmeler (@ad) sessizde de bildirilir.',
    options: MUTE_OPTIONS.map(({ value, label }) => ({ label, icon: BellOff, onPress: () => choose(value) })),
  });

export function showMuteSheet(conversation: ConversationSummary, pro: boolean): void {
  if (isMutedNow(conversation)) void mute(conversation, null);
  else if (!pro) void mute(conversation, 'forever');
  else askMuteTime((value) => mute(conversation, value));
}

export function showSoundSheet(conversation: ConversationSummary, sounds: readonly string[]): void {
  const option = (sound: string | null, label: string, text: string): ActionSheetOption => ({
    label,
    chosen: (conversation.sound || null) === sound,
    icon: Music,
    onPress: () => setPref(conversation, 'sound', sound, { sound }, text),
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
