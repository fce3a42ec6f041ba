/*
 * Lists the conversations that the user can write in and sends one post to each row that is
 * pressed, with an optional note. The screen holds the search and the note, while `useShares`
 * holds the state of each conversation, which the rows read through `stateOf`. That state lives as
 * long as the screen, so opening it again starts with nothing marked as sent.
 */
import { useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { cut } from '@/api/cut';
import { errorMessage } from '@/api/errors';
import type { ConversationSummary } from '@/api/records/chat';
import { filterConversations, useConversations } from '@/chat/engine/conversations/conversationList';
import { useSteadyOrder } from '@/chat/engine/conversations/steadyOrder';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { MessagesSquare } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout, radius } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, haptic, ListSkeleton, PlainInput, SearchBox } from '@/ui/uiKit';
import { change } from '../core/communityCore';
import { useColumn } from '../core/communityKit';
import { ShareRow, type ShareState } from './ShareRow';
import { shareOnce } from './shareOnce';

const NOTE_MAX = 500;
const COLUMN_MAX = 640;

const keyOf = ({ id }: ConversationSummary): string => String(id);

/** Sends a post into conversations, one press for each. */
export default function GonderiPaylas() {
  const postId = Number(useLocalSearchParams<{ post: string }>().post);
  const accent = useAccent();
  const { side } = useColumn(COLUMN_MAX);
  const { bottom } = useSafeAreaInsets();
  // Data is tested before the error below, so a failed refresh leaves a loaded list standing; the
  // banner appears only when there is nothing to show.
  const { data, error, refetch } = useConversations();
  const [search, setSearch] = useState('');
  const [note, setNote] = useState('');
  const { stateOf, send } = useShares(postId);
  // The steady order is taken from the whole list and the filters come after it, so typing in the
  // search does not change what that hook is given.
  const rows = filterConversations(useSteadyOrder(data?.list), 'all', search).filter(({ can_post }) => can_post);
  const margin = { marginHorizontal: side + 16 };

  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header title="Mesajlar’a gönder" subtitle="Gönderi kartı olarak paylaşılır" />
        <SearchBox placeholder="Sohbet ara" text={search} onChange={setSearch} style={margin} />
        <View style={[styles.note, margin]}>
          <PlainInput
            value={note}
            onChangeText={(typed) => setNote(cut(typed, NOTE_MAX))}
            maxLength={NOTE_MAX}
            placeholder="Not ekle (isteğe bağlı)"
            aria-label="Not"
            style={styles.noteText}
          />
        </View>
        <View style={layout.fill}>
          {data ? (
            <List
              data={rows}
              keyExtractor={keyOf}
              renderItem={({ item }) => (
                <ShareRow c={item} state={stateOf(item.id)} onSend={() => void send(item.id, note)} accent={accent} />
              )}
              {...searchedList}
              contentContainerStyle={{ paddingHorizontal: side, paddingVertical: 8, paddingBottom: bottom + 8 }}
              ListEmptyComponent={
                <EmptyState
                  icon={<MessagesSquare size={30} color={colors.textMuted} />}
                  title="Sohbet bulunamadı"
                  text="Önce Mesajlar’da bir sohbet başlat; sonra gönderiyi oraya gönderebilirsin."
                />
              }
            />
          ) : error ? (
            <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />
          ) : (
            <ListSkeleton rows={6} />
          )}
        </View>
      </KeyboardRoom>
    </View>
  );
}

/** Where the post has been sent since the screen was opened. Several conversations may be served at once. */
function useShares(postId: number) {
  const [states, setStates] = useState<ReadonlyMap<number, ShareState | undefined>>(new Map());
  // Two taps may come before the first is drawn.
  const latest = useRef(states);
  const mark = (id: number, state?: ShareState) => {
    // Copies the map, because React redraws only for a new object. It builds on the ref and not on
    // `states`, so marks for two conversations made before a redraw do not overwrite each other.
    latest.current = new Map(latest.current).set(id, state);
    setStates(latest.current);
  };

  return {
    stateOf: (id: number) => states.get(id),
    async send(id: number, note: string) {
      // Stops a second press while the post is being sent and also after it has been sent. The
      // mark must follow at once, before anything is awaited, or a quick second tap would pass
      // this test.
      if (latest.current.get(id)) return;
      mark(id, 'sending');
      const isSent = await change({
        // The note is the one on screen at the moment of the press; one made of spaces only is
        // sent as none.
        send: () => shareOnce(postId, id, note.trim() || undefined),
        done() {
          haptic.success();
          return true;
        },
        failure: 'Gönderilemedi',
      });
      // The `true` from `done` is what marks the row as sent. A falsy result clears the state,
      // which lets the same conversation be tried again.
      mark(id, isSent ? 'sent' : undefined);
    },
  };
}

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    minHeight: 46,
    marginTop: 8,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  noteText: { paddingHorizontal: 14, paddingVertical: 10, fontSize: 15.5 },
});
