/*
 * Builds the action sheet of a single message, with quick reactions as its header and one row for
 * each action that menuActions offers. On opening, placeNow gathers session, config and thread
 * into a snapshot, which is merged with the host's callbacks into one context, and menuRow turns
 * each action into a label, an icon and a handler. The handlers call the thread store, change the
 * route, open a further sheet or hand over to the host. Copying, forwarding and deleting take
 * arrays, so the same functions serve one message or a whole selection.
 */
import { router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { openReport } from '@/account/core/reportTarget';
import { isPersonal } from '@/api/accountRules';
import { cut } from '@/api/cut';
import type { ChatConfig, Message } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { CHAT_CONFIG_KEY } from '@/chat/engine/config/chatConfigQuery';
import { effectivePro } from '@/chat/engine/config/proDefaults';
import { findConversation } from '@/chat/engine/conversations/conversationList';
import { saveAttachment, saveLabel, shareAttachment } from '@/chat/engine/files/attachmentFiles';
import { deleteChoice, deleteTitle, everyoneHint } from '@/chat/engine/threads/threadRules';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { threadFacts } from '@/chat/thread/threadFacts';
import type { KioRequest } from '@/chat/thread/threadTypes';
import { copyText } from '@/platform/clipboard';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import {
  Bookmark,
  Copy,
  Download,
  Eye,
  FileAudio,
  Flag,
  Forward,
  Languages,
  Link,
  ListChecks,
  type LucideIcon,
  Pencil,
  Pin,
  PinOff,
  Reply,
  RotateCw,
  Share2,
  Trash2,
} from '@/ui/icons';
import { alpha, layout } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import {
  canForward,
  DEFAULT_QUICK_REACTIONS,
  isPinned,
  type MenuAction,
  type MenuPlace,
  menuActions,
} from './messageMenuRules';

/** Callbacks of the thread's screen. */
export interface MenuHost {
  onReply(message: Message): void;
  onEdit(message: Message): void;
  onSelect(message: Message): void;
  /**
   * A translation request carries a shortened preview of the text, a transcription only the
   * message's id.
   */
  onKio(request: KioRequest): void;
  /**
   * Forwarding and deleting call this from a single message's menu too, so it has to cope with no
   * selection being active.
   */
  endSelection(): void;
}

/**
 * Holds all that a row's handler needs, and it also fits SelectionPlace, so it can be passed on to
 * forwardMessages and askToDelete as it is.
 */
interface MessageMenuContext extends MenuPlace, MenuHost {
  conversationId: number;
}

/** Read when a menu opens, so that the rows do not depend on it. */
function placeNow(conversationId: number): MenuPlace & { reactions: readonly string[] } {
  // getState and getQueryData read the present values without subscribing, which is why this can
  // run in an event handler outside a component.
  const { me } = useSession.getState();
  const config = queryClient.getQueryData<ChatConfig>(CHAT_CONFIG_KEY);
  const pro = effectivePro(config?.pro);
  // A conversation that has no thread in the store falls back to emptyThread. Read receipts count
  // as on unless the detail says false explicitly, so a missing detail does not hide them.
  const { detail, pins } = useThreads.getState().threads[conversationId] ?? emptyThread;
  const row = findConversation(conversationId);
  return {
    me,
    pro,
    pins,
    facts: threadFacts({ id: conversationId, detail, row, me, config, pro, personal: isPersonal(me) }),
    readReceipts: detail?.read_receipts !== false,
    reactions: config?.quick_reactions ?? DEFAULT_QUICK_REACTIONS,
  };
}

/**
 * Limits only the preview of a translation request; the message itself is named by its id.
 */
const PREVIEW_LENGTH = 140;

/**
 * Returns orToast's promise, so a failure is reported there and callers may leave the promise
 * unawaited.
 */
export const reactTo = (conversationId: number, message: Message, emoji: string) =>
  orToast('Tepki eklenemedi', useThreads.getState().react(conversationId, message, emoji));

/**
 * The rows and their handlers keep the message and the place as they were on opening; a change
 * that arrives while the sheet is open does not alter them. Deleted and pending messages get no
 * reactions. A reaction the user has already given is tinted with the accent.
 */
export function showMessageMenu(conversationId: number, m: Message, accent: string, host: MenuHost): void {
  const { reactions, ...place } = placeNow(conversationId);
  const context: MessageMenuContext = { ...place, ...host, conversationId };
  actionSheet.show({
    header:
      m.deleted || m.pending ? undefined : (
        <View style={styles.reactions}>
          {reactions.map((emoji) => (
            <Pressable
              key={emoji}
              onPress={() => {
                // The sheet closes before the reaction is sent, so it does not stay open while the
                // request runs.
                actionSheet.hide();
                void reactTo(conversationId, m, emoji);
              }}
              role="button"
              aria-label={`${emoji} tepkisi`}
              style={({ pressed }) => [
                styles.reaction,
                m.reactions.some(({ e, me }) => e === emoji && me) && { backgroundColor: alpha(accent, 0.3) },
                pressed && styles.pressed,
              ]}
            >
              <Text allowFontScaling={false} style={styles.emoji}>
                {emoji}
              </Text>
            </Pressable>
          ))}
        </View>
      ),
    options: menuActions(m, context).map((action) => menuRow(action, m, context)),
  });
}

/**
 * The switch has no default. Under strict null checks, an action added to MenuAction without a
 * case here is a type error, not an empty row.
 */
function menuRow(action: MenuAction, m: Message, context: MessageMenuContext): ActionSheetOption {
  const { conversationId, pins } = context;
  const store = useThreads.getState();
  const row = (label: string, Icon: LucideIcon, onPress: () => unknown): ActionSheetOption => ({
    label,
    icon: Icon,
    onPress,
  });
  const redRow = (label: string, Icon: LucideIcon, onPress: () => void): ActionSheetOption => ({
    label,
    icon: Icon,
    destructive: true,
    onPress,
  });

  switch (action) {
    case 'retry':
      return row('Yeniden dene', RotateCw, () => store.retry(conversationId, m));
    case 'reply':
      return row('Yanıtla', Reply, () => context.onReply(m));
    case 'forward':
      return row('İlet', Forward, () => forwardMessages([m], context));
    case 'copy':
      return row('Kopyala', Copy, () => copyBodies([m]));
    case 'edit':
      return row('Düzenle', Pencil, () => context.onEdit(m));
    case 'pin': {
      // The label follows the state at opening, while the toast below follows the value that
      // togglePin returns.
      const pinned = isPinned(m, pins);
      return row(pinned ? 'Sabitlemeyi kaldır' : 'Sabitle', pinned ? PinOff : Pin, async () => {
        // orToast gives something falsy after a failure and otherwise an object with the outcome
        // in value. The wrapper keeps "unpinned", where value is false, apart from "failed", where
        // there is no object.
        const done = await orToast('Yapılamadı', store.togglePin(conversationId, m));
        if (!done) return;
        haptic.success();
        toast.success(done.value ? 'Sabitlendi' : 'Sabitleme kaldırıldı');
      });
    }
    case 'save':
      return row(m.saved ? 'Kaydedilenlerden çıkar' : 'Kaydet', Bookmark, async () => {
        const done = await orToast('Yapılamadı', store.toggleSave(conversationId, m));
        // Three outcomes: a true value means saved, a false value means removed from the saved
        // ones, and no object means a failure, for which no success is shown.
        if (done?.value) toast.success('Kaydedildi', 'Mesajlar → Kaydedilenler');
        else if (done) toast.success('Kaydedilenlerden çıkarıldı');
      });
    case 'receipts':
      // Route params are strings, so both ids are converted.
      return row('Görenler', Eye, () =>
        router.push({ pathname: '/gorenler', params: { conv: String(conversationId), mid: String(m.id) } }),
      );
    case 'translate':
      return row('Çevir (Kio)', Languages, () =>
        context.onKio({ kind: 'translate', messageId: m.id, preview: cut(m.body ?? '', PREVIEW_LENGTH) }),
      );
    case 'transcribe':
      return row('Yazıya çevir (Kio)', FileAudio, () => context.onKio({ kind: 'transcribe', messageId: m.id }));
    case 'dropLink':
      // Success shows no toast here; only a failure is told.
      return row('Bağlantı önizlemesini kaldır', Link, () => orToast('Yapılamadı', store.dropLink(conversationId, m)));
    case 'saveFile':
      // The assertion holds because menuActions offers saveFile and shareFile only when the
      // attachment is not null.
      return row(saveLabel(m.attachment!), Download, async () => {
        const done = await orToast('Kaydedilemedi', saveAttachment({ conversationId, attachment: m.attachment! }));
        // The value is shown as the toast's second line; if it is empty, there is no toast.
        if (done?.value) toast.success('Kaydedildi', done.value);
      });
    case 'shareFile':
      return row('Paylaş', Share2, () =>
        orToast('Paylaşılamadı', shareAttachment({ conversationId, attachment: m.attachment! })),
      );
    case 'select':
      return row('Seç', ListChecks, () => {
        haptic.select();
        context.onSelect(m);
      });
    case 'delete':
      // Deletes nothing yet: it opens a second sheet that asks how to delete.
      return redRow('Sil', Trash2, () => askToDelete([m], context));
    case 'discard':
      // Runs at once, without a question. It is offered only for messages whose sending failed.
      return redRow('Sil', Trash2, () => store.discard(conversationId, m));
    case 'report':
      // user_id is set here, because menuActions offers a report only for messages that have a
      // sender.
      return redRow('Bildir', Flag, () =>
        openReport({
          type: 'message',
          userId: m.user_id!,
          conversationId,
          messageId: m.id,
          name: m.user_name,
          avatar: m.user_avatar,
        }),
      );
  }
}

/**
 * Bodies are joined by line breaks in the order given. A null body would become an empty line,
 * since join writes null as nothing. The toast appears only if copyText reports success.
 */
export async function copyBodies(messages: readonly Message[]): Promise<void> {
  if (await copyText(messages.map(({ body }) => body).join('\n'))) toast.success('Kopyalandı');
}

/**
 * The part of the context that a caller without a menu, such as a selection of several messages,
 * can supply as well.
 */
type SelectionPlace = Pick<MessageMenuContext, 'conversationId' | 'facts' | 'endSelection'>;

/** Skips messages that cannot be forwarded, and says so only if none is left. */
export function forwardMessages(messages: readonly Message[], { conversationId, endSelection }: SelectionPlace): void {
  // The order is kept: a text with id 1, a poll 3 and a card 2 give the ids 1 and 2.
  const ids = messages.filter(canForward).map(({ id }) => id);
  // Returns before endSelection, so the selection survives and can be changed.
  if (!ids.length) {
    toast.info('İletilemez', 'Anketler, sistem satırları ve tek seferlik fotoğraflar iletilemez.');
    return;
  }
  endSelection();
  router.push({ pathname: '/ilet', params: { conv: String(conversationId), ids: ids.join(',') } });
}

/**
 * deleteChoice decides whether the number is allowed and whether deleting for everyone can be
 * offered. The ids serve only for counting; the store receives the messages themselves.
 */
export function askToDelete(messages: readonly Message[], place: SelectionPlace): void {
  const { conversationId, facts, endSelection } = place;
  const { ids, tooMany, everyone } = deleteChoice(messages);
  if (tooMany) {
    toast.info('Çok fazla mesaj', 'Tek seferde en fazla 100 mesaj silinebilir.');
    return;
  }
  // The selection ends only once a choice is made, so dismissing the sheet leaves it as it was.
  const remove = async (mode: 'me' | 'everyone') => {
    endSelection();
    haptic.medium();
    const done = await orToast('Silinemedi', useThreads.getState().deleteMessages(conversationId, messages, mode));
    // One deleted message goes without a toast; from two on, the number is told.
    if (done && ids.length > 1) toast.success(`${ids.length} mesaj silindi`);
  };
  // Red when it is the only choice, plain when it stands below the red "everyone" row, so that the
  // wider deletion stands out.
  const forMe = (destructive: boolean): ActionSheetOption => ({
    label: 'Benden sil',
    icon: Trash2,
    destructive,
    onPress: () => void remove('me'),
  });
  const forEveryone: ActionSheetOption = {
    label: 'Herkesten sil',
    icon: Trash2,
    destructive: true,
    onPress: () => void remove('everyone'),
  };
  actionSheet.show({
    title: deleteTitle(ids.length),
    message: everyone
      ? `"Herkesten sil": ${everyoneHint(facts.kind, facts.name)} "Benden sil": yalnızca senin görünümünden kalkar.`
      : 'Mesaj yalnızca senin görünümünden kaldırılır; diğerleri görmeye devam eder.',
    options: everyone ? [forEveryone, forMe(false)] : [forMe(true)],
  });
}

/**
 * A reaction is at most 52 wide and its radius of 26 is half of that, which makes it a circle. Six
 * of them need 6 × 52 + 2 × 14 = 340 in width; in a narrower sheet flex shrinks them, and
 * aspectRatio keeps them as high as they are wide.
 */
const styles = StyleSheet.create({
  reactions: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 14, paddingVertical: 8 },
  reaction: { ...layout.centred, flex: 1, maxWidth: 52, aspectRatio: 1, borderRadius: 26 },
  pressed: { transform: [{ scale: 1.15 }] },
  emoji: { fontSize: 30, lineHeight: 38 },
});
