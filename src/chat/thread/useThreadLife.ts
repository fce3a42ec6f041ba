import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { AccessibilityInfo, AppState, Keyboard } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { previewText } from '@/chat/engine/messages/messageDelivery';
import { realtime } from '@/chat/engine/realtime/realtime';
import { type ThreadsStore, useThreads } from '@/chat/engine/threads/threads';
import { safeBack } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';

const ignore = () => {};

interface Opening {
  id: number;
  unread: number;
  /** A message to go to, or 0. */
  messageId: number;
}

/** Reads out what others write from now on: an open conversation shows no notice of it. Gives what ends that. */
function readOutNews(id: number): () => void {
  let known: number | null = null;
  const look = ({ threads }: ThreadsStore) => {
    const thread = threads[id];
    if (thread?.status !== 'ready' || thread.hasAfter) return;
    const newest = thread.messages.findLast((message) => message.id > 0);
    const isNews = known !== null && newest && newest.id > known;
    known = Math.max(known ?? 0, newest?.id ?? 0);
    // Elsewhere on the phone, a notice tells it.
    if (!isNews || AppState.currentState !== 'active') return;
    if (newest.user_id === useSession.getState().me?.user.id) return;
    const text = previewText(newest);
    AccessibilityInfo.announceForAccessibility(newest.type === 'system' ? text : `${newest.user_name}: ${text}`);
  };
  look(useThreads.getState());
  return useThreads.subscribe(look);
}

/** Loads the conversation, marks it as the open one while its screen is in front, and goes back if it is gone. */
export function useThreadLife({ id, unread, messageId }: Opening): void {
  const [isLoaded, setLoaded] = useState(false);
  const open = useEffectEvent(async (isCurrent: () => boolean) => {
    const { load, jumpTo } = useThreads.getState();
    await load(id, unread);
    if (!isCurrent()) return;
    setLoaded(true);
    if (messageId > 0) await jumpTo(id, messageId);
  });
  useEffect(() => {
    // The search field of the screen before keeps it open for a moment, and the writing bar would fall with it.
    Keyboard.dismiss();
    let isCurrent = true;
    void open(() => isCurrent);
    return () => {
      isCurrent = false;
      useThreads.getState().close(id);
    };
  }, [id]);

  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    const release = realtime.claim(id);
    void useThreads.getState().catchUp(id);
    void realtime.markRead(id);
    toast.hideFor(id);
    return () => {
      release();
      // Whoever comes back stays where they were, also when a jump was still under way.
      useThreads.getState().clearHighlight(id);
      // The others stop showing it after a while anyway.
      getApi().typing(id, true).catch(ignore);
    };
  }, [id, isFocused]);

  useEffect(() => (isFocused ? readOutNews(id) : undefined), [id, isFocused]);

  const isGone = useThreads(({ threads }) => threads[id]?.gone === true);
  // `gone` may be left over from an earlier visit, so wait for this load. Only the screen in front goes back:
  // otherwise another one would be closed.
  const leaves = isGone && isLoaded && isFocused;
  useEffect(() => {
    if (!leaves) return;
    toast.info('Sohbet kapandı', 'Bu sohbete artık erişiminiz yok.');
    safeBack();
  }, [leaves]);
}
