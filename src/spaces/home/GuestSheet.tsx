/*
 * Shows the messages of a space that an invitation code opens to a guest, for reading only.
 * GuestSheet fetches them by code once it is visible and hands each message to a GuestRow, which
 * draws the sender and the words.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { SpaceMessage } from '@/api/records/spaces';
import { Sheet } from '@/business/core/biz';
import { colors, layout, type } from '@/ui/theme';
import { ErrorBanner, Skeleton } from '@/ui/uiKit';
import { Tint } from '../core/spaceKit';
import { SK } from '../core/spaceRules';
import { wordsOf } from '../room/messageTexts';

interface GuestSheetProps {
  code: string;
  visible: boolean;
  onClose: () => void;
}

/** What a guest may read before joining. */
export function GuestSheet({ code, visible, onClose }: GuestSheetProps) {
  // While the sheet is closed nothing is fetched, although the component may be mounted all along.
  // The code is part of the key, so two invitations don't share an answer.
  const { data, isError, error, refetch } = useQuery({
    queryKey: SK.peek(code),
    queryFn: () => getApi().spaces.invitePeek(code),
    enabled: visible,
  });
  // Data is tested before the error, so messages that are already there stay on screen when a
  // later fetch fails. The skeleton is left for the time when there is neither.
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={data?.room.name ?? 'Göz at'}
      subtitle="Misafir olarak okuyorsun · yazmak için katıl"
    >
      {data ? (
        data.messages.length ? (
          data.messages.map((message) => <GuestRow key={message.id} message={message} />)
        ) : (
          <Text style={styles.empty}>Henüz herkese açık bir konuşma yok.</Text>
        )
      ) : isError ? (
        <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />
      ) : (
        <Skeleton height={120} radius={14} />
      )}
    </Sheet>
  );
}

/**
 * A message without a user gets an empty box as wide as the avatar, 28, so its text lines up with
 * the other rows. A poll's words need the prefix to be told from plain text.
 */
function GuestRow({ message }: { message: SpaceMessage }) {
  const { user, kind } = message;
  return (
    <View style={styles.row}>
      {user ? <Tint p={user} size={28} /> : <View style={styles.nobody} />}
      <View style={layout.fill}>
        <Text numberOfLines={1} style={styles.name}>
          {user?.name ?? 'Mirelo'}
        </Text>
        <Text style={styles.text}>
          {kind === 'poll' ? 'Anket: ' : ''}
          {wordsOf(message)}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { ...type.small, paddingVertical: 18, textAlign: 'center' },
  row: { flexDirection: 'row', gap: 10, paddingVertical: 9 },
  nobody: { width: 28 },
  name: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: colors.text },
  text: { fontSize: 14.5, lineHeight: 20, color: '#d4d4d8' },
});
