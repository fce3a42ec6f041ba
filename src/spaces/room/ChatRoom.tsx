import { useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useStore } from 'zustand';
import { errorMessage } from '@/api/errors';
import type { RoomView, SpaceHome, SpaceMessage } from '@/api/records/spaces';
import { Foot } from '@/chat/shared/Foot';
import { KeyboardRoom } from '@/platform/keyboard';
import { actionSheet } from '@/ui/actionSheets';
import { layout } from '@/ui/theme';
import { ErrorBanner } from '@/ui/uiKit';
import { RoomBackdrop } from '../core/RoomBackdrop';
import { type RoomTheme, roomTheme } from '../core/roomTheme';
import { useSpaceHome } from '../core/spaceQueries';
import { MessageList } from './MessageList';
import { react, vote } from './messageChanges';
import { RoomComposer } from './RoomComposer';
import { RoomMessage } from './RoomMessage';
import { BoardSheet, LinksSheet, PollSheet, RulesSheet } from './RoomSheets';
import { RoomTop } from './RoomTop';
import { senderFor, stillWaiting } from './roomSender';
import { openThread } from './useRoomMenu';
import { useRoomNews } from './useRoomNews';
import { useWriting } from './useWriting';

/** The menu has to be gone before a sheet opens. */
const SHEET_DELAY_MS = 260;

/** Of the height, what the messages keep beneath the cards. */
const MESSAGES_SHARE = 0.3;

type RoomSheet = 'poll' | 'board' | 'rules' | 'links';

interface ChatRoomProps {
  rid: number;
  /** In a thread: the id of its first message. */
  parent: number | null;
  v: RoomView;
  refetch: () => void;
  onLongPress: (message: SpaceMessage) => void;
  isError: boolean;
  error: unknown;
}

/** A room where people write, or one of its threads. */
export function ChatRoom({ rid, parent, v, refetch, onLongPress, isError, error }: ChatRoomProps) {
  const { room, space, messages } = v;
  const inThread = parent !== null;
  const [place] = useState({ roomId: rid, root: parent });
  const [sender] = useState(() => senderFor(place));
  const outgoing = useStore(sender.store);
  const writing = useWriting(sender);
  const [sheet, setSheet] = useState<RoomSheet | null>(null);
  const [height, setHeight] = useState(useWindowDimensions().height);
  const home = useSpaceHome(space.id).data;
  useRoomNews(place, room.format !== 'gallery');
  const onVote = (message: SpaceMessage, option: number) => void vote(place, message, option);
  const onReact = (message: SpaceMessage, emoji: string) => void react(place, message, emoji);

  const t = roomTheme(room.color);
  const waiting = stillWaiting(messages, outgoing);
  const shown = waiting.length ? [...messages, ...waiting] : messages;
  const topics = room.format === 'topics' && !inThread;
  const isGone = inThread && !v.parent;
  const row = { theme: t, onLongPress, onReact, onVote, onThread: inThread ? undefined : openThread };
  /** Closes only its own sheet, because a late answer may arrive while another one is open. */
  const closing = (name: RoomSheet) => () => setSheet((open) => (open === name ? null : open));

  const plus = () => {
    const later = (name: RoomSheet) => () => setTimeout(() => setSheet(name), SHEET_DELAY_MS);
    const board = { label: 'Zamanlı gönderi', onPress: later('board') };
    actionSheet.show({
      title: 'Ekle',
      options: [
        { label: 'Anket', onPress: later('poll') },
        ...(room.format === 'board' ? [board] : []),
        { label: 'Komutlar: /anket · /kura · /zar', onPress: () => writing.write('/') },
      ],
    });
  };

  return (
    <View style={[layout.fill, { backgroundColor: t.bg }]}>
      <RoomBackdrop pattern={room.pattern} theme={t} />
      <KeyboardRoom>
        <View style={layout.fill} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
          <RoomTop
            v={v}
            t={t}
            inThread={inThread}
            height={height}
            rulesCount={home?.space.rules.length ?? 0}
            onOpen={setSheet}
            onVote={onVote}
          />
          {isError && <ErrorBanner text={errorMessage(error)} onRetry={refetch} />}
          <View style={[layout.fill, { minHeight: MESSAGES_SHARE * height }]}>
            {shown.length > 0 && !isGone ? (
              <MessageList messages={shown} root={v.parent} topics={topics} {...row} />
            ) : (
              <ScrollView keyboardShouldPersistTaps="handled" style={layout.fill} contentContainerStyle={styles.empty}>
                {v.parent ? <RoomMessage m={v.parent} {...row} showThread={false} /> : null}
                <Text style={[styles.note, styles.centred, { color: t.muted }]}>{emptyLine(v, inThread)}</Text>
              </ScrollView>
            )}
          </View>
          {isGone ? (
            <Foot />
          ) : room.can_post ? (
            <RoomComposer
              writing={writing}
              placeholder={inThread ? 'Cevap yaz' : topics ? 'Yeni konu aç' : 'Mesaj yaz'}
              theme={t}
              onPlus={plus}
            />
          ) : (
            <PostingNote role={room.post_role} names={home?.roles} t={t} />
          )}
        </View>
      </KeyboardRoom>

      <PollSheet visible={sheet === 'poll'} onClose={closing('poll')} sender={sender} />
      <BoardSheet
        visible={sheet === 'board'}
        onClose={closing('board')}
        sender={sender}
        text={writing.text}
        onPosted={writing.posted}
      />
      <RulesSheet
        visible={sheet === 'rules'}
        onClose={closing('rules')}
        name={home?.space.name}
        rules={home?.space.rules}
      />
      <LinksSheet visible={sheet === 'links'} onClose={closing('links')} widgets={room.widgets} />
    </View>
  );
}

function emptyLine({ room, parent }: RoomView, inThread: boolean): string {
  const inviting = (words: string) => (room.can_post ? ` ${words}` : '');
  if (inThread) return parent ? `Henüz cevap yok.${inviting('İlk cevabı sen yaz.')}` : 'Bu konu silinmiş.';
  if (room.format === 'topics') return `Henüz konu yok.${inviting('İlk konuyu sen aç.')}`;
  return room.format === 'board' ? 'Panoda henüz bir şey yok.' : `Henüz mesaj yok.${inviting('İlk mesajı sen yaz.')}`;
}

interface PostingNoteProps {
  role: RoomView['room']['post_role'];
  names: SpaceHome['roles'];
  t: RoomTheme;
}

/** Stands in place of the composer for those who may only read. */
function PostingNote({ role, names, t }: PostingNoteProps) {
  const name = role === 'supporter' ? names?.supporter || 'Destekçi' : names?.mod || 'yönetici';
  return (
    <View>
      <Text style={[styles.note, { color: t.muted }]}>Bu odaya yalnızca {name} ve üstü yazabilir.</Text>
      <Foot />
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { flexGrow: 1 },
  note: { padding: 16, fontSize: 13.5, lineHeight: 19, textAlign: 'center' },
  centred: { marginVertical: 'auto' },
});
