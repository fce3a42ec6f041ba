import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getApi } from '@/api/apiFactory';
import type { Message } from '@/api/records/chatMessages';
import { useSession } from '@/api/sessionStore';
import { typingText } from '@/chat/engine/messages/chatListItems';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { useListEnd } from '@/chat/shared/useListEnd';
import { playChatSound } from '@/ui/chatSounds';
import { haptic } from '@/ui/uiKit';
import { latestOtherId } from '../core/watchRules';
import { messageKey, visibleMessages } from './watchChatRules';

/** Milliseconds between two typing events. */
const TYPING_GAP = 4000;

/** What is being written beside the film. The screen keeps it when the phone is turned; `form` names where it stands. */
export function useWatchWriting(conv: number, form: string) {
  const [text, setText] = useState('');
  const [isFocused, setFocused] = useState(false);
  /** When the others were last told of the typing; 0 if there is nothing to take back. */
  const toldAt = useRef(0);
  const tell = (at: number) => {
    toldAt.current = at;
    getApi()
      .typing(conv, ...(at ? [] : [true]))
      .catch(() => {
        // Typing events may get lost.
      });
  };
  const rest = () => {
    if (toldAt.current) tell(0);
  };
  const leave = useEffectEvent(rest);
  // Each form takes its typing back when it goes.
  useEffect(() => () => leave(), [form]);

  return {
    text,
    /** The field has the keyboard. */
    isFocused,
    focus: () => setFocused(true),
    blur() {
      setFocused(false);
      rest();
    },
    write(next: string) {
      setText(next);
      const now = Date.now();
      if (!next.trim()) rest();
      else if (now - toldAt.current > TYPING_GAP) tell(now);
    },
    send() {
      const body = text.trim();
      if (!body || !mayPost(conv)) return;
      haptic.light();
      playChatSound('send');
      setText('');
      toldAt.current = 0;
      void useThreads.getState().sendText(conv, body);
    },
  };
}

export type WatchWriting = ReturnType<typeof useWatchWriting>;

const threadOf = (conv: number) => useThreads.getState().threads[conv] ?? emptyThread;

const mayPost = (conv: number) => {
  const { detail } = threadOf(conv);
  return detail?.can_post !== false && !detail?.blocked;
};

/** Parts of the visible height. */
const FOLLOW_WITHIN = 0.3;

/** The conversation's newest messages, and who is writing. */
export function useWatchThread(conv: number, max: number) {
  const { messages: all, typing, status, detail } = useThreads(({ threads }) => threads[conv] ?? emptyThread);
  const userId = useSession(({ me }) => me?.user.id ?? null);
  const messages = visibleMessages(all, max);
  const newest = messages.at(-1);
  return {
    messages,
    end: useListEnd({ newest: newest && messageKey(newest), followWithin: FOLLOW_WITHIN }),
    isOwn: ({ user_id }: Message) => userId !== null && user_id === userId,
    typing: typingText(typing),
    isLoading: status === 'loading',
    mayPost: detail?.can_post !== false && !detail?.blocked,
  };
}

/** Whether somebody has written since the chat was last open. */
export function useWatchChatUnread(conv: number, isOpen: boolean): boolean {
  const { messages, status } = useThreads(({ threads }) => threads[conv] ?? emptyThread);
  const userId = useSession(({ me }) => me?.user.id ?? null);
  const latest = latestOtherId(messages, userId);
  const isReady = status === 'ready';
  const [seen, setSeen] = useState(isReady ? latest : null);
  if (isReady && (isOpen || seen === null) && seen !== latest) setSeen(latest);
  return !isOpen && seen !== null && latest > seen;
}
