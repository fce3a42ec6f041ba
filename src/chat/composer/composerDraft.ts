import { createStore } from 'zustand';
import { getApi } from '@/api/apiFactory';
import { clientId } from '@/api/ids';
import type { CardSearchItem, Message, OutgoingUpload } from '@/api/records/chat';
import { sessionGuard } from '@/api/sessionGuard';
import { formatWhen } from '@/chat/engine/conversations/chatOptions';
import { type ActiveMention, activeMention, applyMention } from '@/chat/engine/messages/mentionRules';
import { applyFormat, type FormatKey, type TextSelection } from '@/chat/engine/messages/richText';
import { replyId } from '@/chat/engine/threads/optimisticMessage';
import type { PollDraft } from '@/chat/engine/threads/threadState';
import { useThreads } from '@/chat/engine/threads/threads';
import { renewScheduled } from '@/chat/scheduled/scheduledChanges';
import { scheduleOnce } from '@/chat/scheduled/scheduleOnce';
import type { ComposerProps } from '@/chat/thread/threadTypes';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';

/** Milliseconds between two typing events. */
const TYPING_GAP = 4000;
const START: TextSelection = { start: 0, end: 0 };

interface DraftState {
  text: string;
  /** As the field last reported it. */
  selection: TextSelection;
  /** Selection to set after the text was rewritten, until the field reports it. */
  pushed: TextSelection | null;
  /** Place of the "@" whose suggestions the user has closed, until another mention begins. */
  dismissedAt: number | null;
}

const EMPTY: DraftState = { text: '', selection: START, pushed: null, dismissedAt: null };

type Owner = Pick<
  ComposerProps,
  'conversationId' | 'replyTo' | 'editing' | 'onClearReply' | 'onClearEdit' | 'onEdit' | 'onSent'
>;

const threads = () => useThreads.getState();

/**
 * The text being written, and everything that a composer can send. One object for each composer, so that components
 * which only call it do not re-render while the user types.
 */
export class ComposerDraft {
  readonly store = createStore<DraftState>()(() => EMPTY);
  /** Photos are chosen outside the app, and the session may end meanwhile. */
  private readonly isCurrent = sessionGuard();
  /** Time of the last typing event; 0 if no stop event is due. */
  private pingedAt = 0;
  private onScreen = true;
  private readonly formIds = new Map<string, string>();
  private refused: { messageId: number; body: string } | null = null;

  constructor(private owner: Owner) {}

  /** The thread's current reply, edit and callbacks. */
  follow(owner: Owner): void {
    this.owner = owner;
    this.onScreen = true;
  }

  leave(): void {
    this.onScreen = false;
  }

  private get text(): string {
    return this.store.getState().text;
  }

  private get isBlank(): boolean {
    return !this.text.trim();
  }

  private clear(): void {
    this.store.setState(EMPTY);
  }

  // Writing --------------------------------------------------------------------

  /** Typing by the user, which the others are told. Text set by the composer sends no event. */
  type(text: string): void {
    this.store.setState({ text });
    const now = Date.now();
    if (text.trim()) {
      if (now - this.pingedAt > TYPING_GAP) this.tellTyping(now);
    } else if (this.pingedAt) this.tellTyping(0);
  }

  private tellTyping(at: number): void {
    this.pingedAt = at;
    getApi()
      .typing(this.owner.conversationId, ...(at ? [] : [true]))
      .catch(() => {
        // Typing events may get lost.
      });
  }

  appendEmoji(emoji: string): void {
    this.type(this.text + emoji);
  }

  select(selection: TextSelection): void {
    const { text, dismissedAt } = this.store.getState();
    const isSameMention = activeMention(text, selection.start)?.start === dismissedAt;
    this.store.setState({ selection, pushed: null, dismissedAt: isSameMention ? dismissedAt : null });
  }

  private rewrite(text: string, selection: TextSelection): void {
    this.store.setState({ text, selection, pushed: selection });
  }

  mention(active: ActiveMention, username: string): void {
    const { text, selection } = this.store.getState();
    const { text: next, caret } = applyMention(text, active, selection.start, username);
    this.rewrite(next, { start: caret, end: caret });
  }

  dismissMention({ start }: ActiveMention): void {
    this.store.setState({ dismissedAt: start });
  }

  format(key: FormatKey): void {
    const { text, selection } = this.store.getState();
    const { text: next, sel } = applyFormat(text, selection, key);
    this.rewrite(next, sel);
  }

  /** Puts the message's text into the field, or the new text that the server has refused. */
  startEditing(message: Message): void {
    const { refused } = this;
    this.refused = null;
    this.store.setState({ text: refused?.messageId === message.id ? refused.body : (message.body ?? '') });
  }

  /** Cancels the edit, or else the reply. */
  cancel(): void {
    if (this.owner.editing) {
      this.owner.onClearEdit();
      this.clear();
    } else this.owner.onClearReply();
  }

  // Sending --------------------------------------------------------------------

  send({ text = this.text, silent = false }: { text?: string; silent?: boolean } = {}): void {
    const body = text.trim();
    if (!body) return;
    playChatSound('send');
    const { conversationId, replyTo, editing } = this.owner;
    if (editing) {
      this.saveEdit(editing, body);
      return;
    }
    threads().sendText(conversationId, body, replyTo, { silent });
    this.clear();
    this.pingedAt = 0;
    this.answered();
  }

  private async saveEdit(message: Message, body: string): Promise<void> {
    const { conversationId } = this.owner;
    this.owner.onClearEdit();
    this.clear();
    if (body === message.body) return;
    if (await orToast('Düzenlenemedi', threads().edit(conversationId, message, body))) return;
    // Restore the text, unless the user has started something else.
    if (!this.onScreen || !this.isBlank || this.owner.editing) return;
    this.refused = { messageId: message.id, body };
    this.owner.onEdit(message);
  }

  /** After sending: clears the reply and scrolls to the end. */
  private answered(): void {
    this.owner.onClearReply();
    this.owner.onSent();
  }

  /** Clears the reply, unless another one was chosen meanwhile. */
  private answeredLate(replyTo: Message | null): void {
    if (this.owner.replyTo === replyTo) this.owner.onClearReply();
  }

  sendSticker(key: string): void {
    threads().sendSticker(this.owner.conversationId, key, this.owner.replyTo);
    this.answered();
  }

  /** Each file is a message of its own. */
  sendFiles(uploads: readonly OutgoingUpload[]): void {
    if (!this.isCurrent()) return;
    const { conversationId, replyTo } = this.owner;
    for (const upload of uploads) threads().sendUpload(conversationId, upload, replyTo);
    this.answered();
  }

  /** Files that wait in the conversation for a tap that sends them. */
  keepFiles(uploads: readonly OutgoingUpload[]): void {
    for (const upload of uploads) threads().keepUpload(this.owner.conversationId, upload);
  }

  /** A form that failed and is sent again as it was keeps its id: its answer may just have been lost. */
  private async sendForm(form: unknown, send: (client_id: string) => Promise<void>): Promise<void> {
    const content = JSON.stringify(form);
    const id = this.formIds.get(content) ?? clientId();
    this.formIds.set(content, id);
    await send(id);
    this.formIds.delete(content);
  }

  async sendPoll(poll: PollDraft): Promise<void> {
    const { conversationId, replyTo } = this.owner;
    await this.sendForm([poll, replyTo?.id], (client_id) =>
      threads().sendPoll(conversationId, { ...poll, client_id }, replyTo),
    );
    this.answeredLate(replyTo);
    this.owner.onSent();
  }

  async shareCard(card: CardSearchItem, comment: string): Promise<void> {
    const { conversationId, replyTo } = this.owner;
    await this.sendForm([card, comment], (client_id) =>
      threads().shareCard(conversationId, { ...card, client_id }, comment),
    );
    this.answeredLate(replyTo);
    this.owner.onSent();
  }

  async schedule(body: string, at: Date, silent: boolean): Promise<void> {
    const { conversationId, replyTo } = this.owner;
    const written = this.text;
    await scheduleOnce(conversationId, {
      body,
      send_at: at.toISOString(),
      silent: silent || undefined,
      reply_to_id: replyId(replyTo) ?? undefined,
    });
    toast.success('Mesaj zamanlandı', `${formatWhen(at)} gönderilecek.`);
    if (this.text === written) this.clear();
    this.answeredLate(replyTo);
    renewScheduled(conversationId).catch(() => {
      // The next look at the conversation counts them.
    });
  }
}
