import type {
  ChatFolder,
  ConversationDetail,
  ConversationKind,
  ConversationPrefs,
  ConversationSettings,
  ConversationSummary,
  ConversationsOptions,
  FolderInput,
  LinkPreview,
  Message,
  MessagePin,
  MuteDuration,
  MuteResult,
  PrefsResult,
  ProChatConfig,
  ScheduledMessage,
  SelfChat,
} from '@/api/records/chat';
import { PRO_DEFAULTS } from '@/chat/engine/config/proDefaults';
import { inDisplayOrder } from '@/chat/engine/conversations/conversationListRules';
import { folderMatches } from '@/chat/engine/conversations/folderRules';
import { MENTION_ALL, mentionedNames } from '@/chat/engine/messages/mentionRules';
import { legacyType, previewText } from '@/chat/engine/messages/messageDelivery';
import { firstLink, plainText } from '@/chat/engine/messages/richText';
import { invalid, isoTime, notFound } from '../answering';
import { demoImage } from '../demoPictures';
import { MOCK_ME_ID, mockMember } from '../people/demoPeople';
import { PRODUCT_DOMAIN } from '../personas';
import { conv, forbidden, minutesAhead, rowOf, systemLine } from './chatBuilders';
import { proPreview } from './chatPreviews';
import { DEMO_CARDS } from './demoCards';
import type { MockState } from './MockState';
import { seedBusiness } from './seeds/businessExtras';
import { seedPersonal } from './seeds/personalExtras';

const SELF_CHAT_ID = 90;

const DELIVERED_AFTER_MS = 900;
const PINNED_CHATS_MAX = 5;
const FOLDERS_MAX = 10;
const FOLDER_NAME_MAX = 30;
const DAY_SECONDS = 86_400;
const MUTE_MINUTES: Partial<Record<MuteDuration, number>> = { '1h': 60, '8h': 480, '1w': 10_080 };

export interface SavedEntry {
  saved_at: string;
  conversation_id: number;
  message_id: number;
}

const GROUPS: readonly ConversationKind[] = ['group', 'group_x'];
const CHANNELS: readonly ConversationKind[] = ['announce', 'branch'];
const CARD_KINDS: readonly ConversationKind[] = ['announce', 'branch', 'group', 'direct', 'self'];

export const firstWord = (name: string): string => name.split(/\s+/)[0]!;

const isPast = (time: string | null | undefined): boolean => Boolean(time) && Date.parse(time!) <= Date.now();

function hostOf(link: string): string {
  try {
    return new URL(link).hostname.replace(/^www\./, '');
  } catch {
    return link;
  }
}

/** What the demo keeps besides its conversations: pins, saved and scheduled messages, folders. */
export class MockPro {
  /** The state's generation that the lists below belong to. */
  gen = -1;
  nextPoll = 70;
  nextOpt = 500;
  nextFolder = 3;
  nextSched = 1;
  foldersV = 1;
  /** By conversation, newest first. */
  pinsBy = new Map<number, MessagePin[]>();
  savedList: SavedEntry[] = [];
  folderList: ChatFolder[] = [];
  sched: ScheduledMessage[] = [];
  /** The timers of scheduled messages that are due soon, by their id. */
  dispatches = new Map<number, ReturnType<typeof setTimeout>>();

  constructor(
    readonly s: MockState,
    readonly personal: () => boolean,
    readonly meName: () => string,
  ) {}

  /** Lays out the examples of a new world. Whatever reads the demo's chats calls this first. */
  ensure(): void {
    if (this.gen === this.s.generation) return;
    this.gen = this.s.generation;
    for (const timer of this.dispatches.values()) clearTimeout(timer);
    this.dispatches.clear();
    this.pinsBy.clear();
    this.savedList = [];
    this.folderList = [];
    this.sched = [];
    if (this.personal()) seedPersonal(this);
    else seedBusiness(this);
  }

  // Messages -----------------------------------------------------------------

  /** Without those that have disappeared. */
  visible(conversationId: number): Message[] {
    this.ensure();
    return this.s.messagesOf(conversationId).filter(({ expires_at }) => !isPast(expires_at));
  }

  refreshPreview(conversationId: number): void {
    const last = this.visible(conversationId).at(-1);
    if (!last) return;
    const system = last.type === 'system';
    const sender = system ? '' : firstWord(last.user_name);
    Object.assign(this.s.find(conversationId), {
      last_at: last.created_at,
      preview: {
        text: previewText(last),
        who: last.user_id === MOCK_ME_ID ? 'Sen' : sender,
        system,
        deleted: false,
        type: legacyType(last.type),
      },
    });
  }

  /** A message of mine as the other side's phone sees it arrive. */
  afterSend(conversationId: number, message: Message): void {
    this.s.later(DELIVERED_AFTER_MS, () => {
      const conversation = this.s.convs.find(({ id }) => id === conversationId);
      if (!conversation || message.delivery !== 'sent') return;
      message.delivery = 'delivered';
      const { detail } = conversation;
      detail.peer_delivered = Math.max(detail.peer_delivered ?? 0, message.id);
      this.s.version += 1;
    });
  }

  markDelivered(conversationId: number, state: 'delivered' | 'read'): void {
    for (const message of this.s.messagesOf(conversationId)) {
      if (message.user_id === MOCK_ME_ID && message.delivery && message.delivery !== 'read') message.delivery = state;
    }
    this.s.version += 1;
  }

  /** What a new text or sticker of mine carries besides its content. */
  decorateOwn(conversationId: number, body: string, clientUuid: string, silent: boolean): Partial<Message> {
    const { members, can_mention_all, disappear_seconds } = this.detail(conversationId);
    const names = mentionedNames(body);
    return {
      client_uuid: clientUuid,
      delivery: 'sent',
      silent,
      mentions: names.flatMap((username) => {
        const member = members.find(({ id, handle }) => id !== MOCK_ME_ID && handle === username);
        return member ? [{ id: member.id, username, name: member.name }] : [];
      }),
      mention_all: can_mention_all === true && MENTION_ALL.some((name) => names.includes(name)),
      link: this.linkFor(body),
      expires_at: disappear_seconds ? isoTime(Date.now() + disappear_seconds * 1000) : null,
    };
  }

  linkFor(text: string): LinkPreview | null {
    const url = firstLink(text);
    if (!url) return null;
    const site = hostOf(url);
    if (!site.endsWith(PRODUCT_DOMAIN)) {
      return { url, site, title: site, description: null, image: null, status: 'ready' };
    }
    return {
      url,
      site: PRODUCT_DOMAIN,
      title: 'Mirelo — işletmeniz için hepsi bir arada',
      description: 'Kasa, stok, ekip mesajları ve raporlar tek uygulamada.',
      image: demoImage('#7c4dff', '#d946ef', 'Mirelo'),
      status: 'ready',
    };
  }

  dropLink(conversationId: number, messageId: number): Message {
    const message = this.s.findMessage(conversationId, messageId);
    if (message.user_id !== MOCK_ME_ID) {
      throw forbidden('Yalnızca kendi mesajınızın önizlemesini kaldırabilirsiniz.');
    }
    message.link = null;
    this.s.version += 1;
    return message;
  }

  pinFor(conversationId: number, messageId: number): MessagePin | null {
    const message = this.s.messagesOf(conversationId).find(({ id }) => id === messageId);
    if (!message) return null;
    const { type, body, attachment, user_id, user_name } = message;
    // Pins name a file's kind where a list row would show its caption.
    const kinds: Partial<Record<typeof type, string>> = {
      file: `📄 ${attachment?.name || 'Belge'}`,
      image: '📷 Fotoğraf',
      voice: '🎤 Sesli mesaj',
    };
    return {
      message_id: messageId,
      type,
      preview: type === 'text' ? plainText(body) : proPreview(message) || (kinds[type] ?? ''),
      user_id,
      user_name,
      pinned_by: { id: MOCK_ME_ID, name: this.meName() },
      pinned_at: isoTime(),
    };
  }

  /** The pins whose messages can still be seen. */
  pins(conversationId: number): MessagePin[] {
    const messages = this.s.messagesOf(conversationId);
    return (this.pinsBy.get(conversationId) ?? []).filter(({ message_id }) =>
      messages.some(({ id, deleted, expires_at }) => id === message_id && !deleted && !isPast(expires_at)),
    );
  }

  pinIds(conversationId: number): number[] {
    return this.pins(conversationId).map(({ message_id }) => message_id);
  }

  // The list and its rows ----------------------------------------------------

  /** The account's unread messages, and one for each conversation that is only marked unread. */
  total(): number {
    return this.s.unread() + this.s.convs.filter(({ marked_unread, unread }) => marked_unread && !unread).length;
  }

  filterList(rows: readonly ConversationSummary[], { filter, folder }: ConversationsOptions = {}) {
    this.ensure();
    const awake = rows.map((row) =>
      row.muted && isPast(row.muted_until) ? { ...row, muted: false, muted_until: null } : row,
    );
    const chosen = folder != null ? this.folderList.find(({ id }) => id === folder) : null;
    const belongs = (row: ConversationSummary): boolean => {
      if (folder != null) return chosen ? folderMatches(chosen, row) : false;
      if (filter === 'archived') return row.user_archived === true;
      if (filter === 'pinned') return row.pinned === true;
      if (filter === 'mentions') return (row.unread_mentions ?? 0) > 0;
      return !row.user_archived;
    };
    return inDisplayOrder(awake.filter(belongs));
  }

  detail(conversationId: number): ConversationDetail {
    this.ensure();
    const conversation = this.s.find(conversationId);
    const { detail } = conversation;
    const { kind } = conversation;
    const isGroup = GROUPS.includes(kind);
    const hasManagers = isGroup || CHANNELS.includes(kind);
    const manages = detail.is_owner || detail.is_admin;
    const pinPolicy = detail.pin_policy ?? (isGroup ? 'admins' : null);
    return {
      ...rowOf(conversation),
      ...detail,
      pin_policy: pinPolicy,
      can_pin: detail.can_pin ?? (!hasManagers || manages || pinPolicy === 'all'),
      can_settings: detail.can_settings ?? (kind !== 'support' && (!hasManagers || manages)),
      disappear_seconds: detail.disappear_seconds ?? 0,
      can_mention_all: detail.can_mention_all ?? (hasManagers && manages),
      peer_delivered: detail.peer_delivered ?? null,
      pins: this.pins(conversationId),
      read_receipts: true,
      my_role: isGroup ? (detail.is_owner ? 'owner' : 'member') : null,
      cards_allowed: !this.personal() && CARD_KINDS.includes(kind),
      scheduled_count: this.sched.filter((item) => item.conversation_id === conversationId && item.status === 'pending')
        .length,
      kio:
        kind === 'support'
          ? { allowed: false, reason: 'Destek sohbetlerinde Kio kullanılamaz.' }
          : { allowed: true, reason: null },
    };
  }

  mute(conversationId: number, muted: boolean, duration?: MuteDuration): MuteResult {
    const conversation = this.s.find(conversationId);
    const minutes = (duration && MUTE_MINUTES[duration]) ?? 0;
    const muted_until = muted && minutes ? minutesAhead(minutes) : null;
    Object.assign(conversation, { muted, muted_until });
    this.s.version += 1;
    return { muted, muted_until, total: this.total() };
  }

  prefs(conversationId: number, { pinned, archived, marked_unread, sound }: ConversationPrefs): PrefsResult {
    const conversation = this.s.find(conversationId);
    if (pinned && !conversation.pinned && this.s.convs.filter((one) => one.pinned).length >= PINNED_CHATS_MAX) {
      throw invalid('En fazla 5 sohbet sabitlenebilir.');
    }
    if (pinned !== undefined) Object.assign(conversation, { pinned, pinned_at: pinned ? isoTime() : null });
    if (archived !== undefined) conversation.user_archived = archived;
    if (marked_unread !== undefined) conversation.marked_unread = marked_unread;
    if (sound !== undefined) conversation.sound = sound;
    this.s.version += 1;
    return { conversation: rowOf(conversation), total: this.total() };
  }

  settings(conversationId: number, { disappear_seconds, pin_policy }: ConversationSettings): ConversationDetail {
    if (!this.detail(conversationId).can_settings) throw forbidden('Bu sohbetin ayarlarını değiştiremezsiniz.');
    const conversation = this.s.find(conversationId);
    const me = firstWord(this.meName());
    if (disappear_seconds !== undefined) {
      conversation.disappear_seconds = disappear_seconds;
      conversation.detail.disappear_seconds = disappear_seconds;
      const span = disappear_seconds === DAY_SECONDS ? '24 saat' : `${Math.round(disappear_seconds / DAY_SECONDS)} gün`;
      this.note(conversationId, `${me} kaybolan mesajları ${disappear_seconds ? `açtı: ${span}` : 'kapattı'}`);
    }
    if (pin_policy) {
      conversation.detail.pin_policy = pin_policy;
      const who = pin_policy === 'all' ? 'herkes mesaj' : 'yalnızca yöneticiler';
      this.note(conversationId, `${me}: ${who} sabitleyebilir`);
    }
    return this.detail(conversationId);
  }

  /** Tells everybody in the conversation what has changed. */
  note(conversationId: number, text: string): void {
    this.s.push(conversationId, systemLine(this.s.takeId(), conversationId, text));
  }

  setMemberRole(conversationId: number, userId: number, role: 'admin' | 'member'): ConversationDetail {
    const { detail } = this.s.find(conversationId);
    if (!detail.is_owner) throw forbidden('Yalnızca grup sahibi yönetici atayabilir.');
    const member = detail.members.find(({ id }) => id === userId);
    if (member) member.admin = role === 'admin';
    this.s.version += 1;
    return this.detail(conversationId);
  }

  selfChat(): SelfChat {
    const { s } = this;
    if (!s.convs.some(({ id }) => id === SELF_CHAT_ID)) {
      s.convs.push(
        conv(
          {
            id: SELF_CHAT_ID,
            kind: 'self',
            title: 'Kendime not',
            subtitle: 'Yalnızca sen görürsün',
            last_at: isoTime(),
          },
          [mockMember(MOCK_ME_ID, this.meName(), 'Sen', '')],
          { is_owner: true },
        ),
      );
      s.messages.set(SELF_CHAT_ID, [
        systemLine(s.takeId(), SELF_CHAT_ID, 'Notların, bağlantıların ve dosyaların yalnızca sende kalır.'),
      ]);
      s.version += 1;
    }
    return { id: SELF_CHAT_ID, conversations: this.filterList(s.list()) };
  }

  // Folders ------------------------------------------------------------------

  folders(): ChatFolder[] {
    return [...this.folderList].sort((a, b) => a.position - b.position);
  }

  createFolder({ name, conversation_ids = [], include = [] }: Partial<FolderInput>): ChatFolder {
    const trimmed = (name ?? '').trim();
    if (!trimmed || trimmed.length > FOLDER_NAME_MAX) throw invalid('Klasör adı 1–30 karakter olmalı.', 'name');
    if (this.folderList.length >= FOLDERS_MAX) throw invalid('En fazla 10 klasör oluşturulabilir.');
    const folder = { id: this.nextFolder, name: trimmed, position: this.folderList.length, conversation_ids, include };
    this.nextFolder += 1;
    this.folderList.push(folder);
    this.syncFolders();
    return folder;
  }

  updateFolder(folderId: number, changes: Partial<Omit<ChatFolder, 'id'>>): ChatFolder {
    const folder = this.folderList.find(({ id }) => id === folderId);
    if (!folder) throw notFound('Klasör bulunamadı.');
    const { name, conversation_ids, include, position } = changes;
    folder.name = name?.trim().slice(0, FOLDER_NAME_MAX) || folder.name;
    folder.conversation_ids = conversation_ids ?? folder.conversation_ids;
    folder.include = include ?? folder.include;
    folder.position = position ?? folder.position;
    this.syncFolders();
    return folder;
  }

  deleteFolder(folderId: number): void {
    this.folderList = this.folderList.filter(({ id }) => id !== folderId);
    this.syncFolders();
  }

  private syncFolders(): void {
    this.foldersV += 1;
    this.s.version += 1;
  }

  // Configuration ------------------------------------------------------------

  config(): ProChatConfig {
    const business = !this.personal();
    return {
      ...PRO_DEFAULTS,
      cards: business ? Object.keys(DEMO_CARDS) : [],
      kio: {
        available: true,
        business_enabled: business ? true : null,
        can_manage: business,
        opt_in: true,
        langs: ['tr', 'en', 'ru', 'ar', 'de', 'fr', 'es', 'uk', 'fa', 'zh'],
        hourly_limit: 30,
      },
    };
  }
}
