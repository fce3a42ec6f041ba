import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { errorMessage, getApi } from '@/api/apiFactory';
import { trUpper } from '@/api/formatters';
import type { MessageRequest } from '@/api/records/people';
import { chatKeys } from '@/chat/engine/chatKeys';
import { useChatCounts } from '@/chat/engine/conversations/conversationList';
import { Inbox } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, ListSkeleton } from '@/ui/uiKit';
import { RequestCard } from './RequestCard';

export const REQ_KEY = chatKeys.requests;

/** Incoming and outgoing message requests. */
export function RequestsList({ header }: { header?: ReactNode }) {
  const { data, error, isPending, isFetching, refetch } = useQuery({
    queryKey: REQ_KEY,
    queryFn: () => getApi().requests(),
  });
  const waiting = useChatCounts(({ requests }) => requests);
  // The server only tells the number of requests, so a change reloads the list.
  useEffect(() => {
    if (!data || data.incoming.length === waiting) return;
    const asked = refetch({ cancelRefetch: false });
    // What was under way already may have left too early to know of the change.
    if (isFetching) void asked.then(() => refetch({ cancelRefetch: false }));
  }, [waiting]);
  if (isPending) return <ListSkeleton rows={3} />;
  const { incoming = [], outgoing = [] } = data ?? {};
  const isEmpty = incoming.length + outgoing.length === 0;
  return (
    <View style={styles.column}>
      {header}
      {error && <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />}
      <Group title="Gelen istekler" requests={incoming} />
      <Group title="Gönderdiklerim" requests={outgoing} outgoing />
      {isEmpty && !error && (
        <EmptyState
          icon={<Inbox size={30} color={colors.textSubtle} />}
          title="Mesaj isteği yok"
          text="Başka işletmelerden biri size ilk kez yazmak istediğinde istek burada görünür."
        />
      )}
    </View>
  );
}

interface GroupProps {
  title: string;
  requests: readonly MessageRequest[];
  outgoing?: boolean;
}

function Group({ title, requests, outgoing = false }: GroupProps) {
  if (!requests.length) return null;
  return (
    <>
      <Text role="heading" style={styles.title}>
        {trUpper(title)}
      </Text>
      {requests.map((request) => (
        <RequestCard key={request.id} r={request} outgoing={outgoing} />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  column: { flexGrow: 1, paddingBottom: 24 },
  title: { ...type.label, marginTop: 18, marginBottom: 10, marginHorizontal: 20 },
});
