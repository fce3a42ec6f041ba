import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import { cut } from '@/api/cut';
import type { ScheduledMessage } from '@/api/records/chat';
import { ScheduleSheet } from '@/chat/composer/composerSheets';
import { chatKeys } from '@/chat/engine/chatKeys';
import { PRO_DEFAULTS, useProConfig } from '@/chat/engine/config/proChatSettings';
import { formatWhen } from '@/chat/engine/conversations/chatOptions';
import { useConversations } from '@/chat/engine/conversations/conversationList';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { plainText } from '@/chat/engine/messages/richText';
import { List } from '@/platform/list';
import { repeated } from '@/services/repeated';
import { newestGuard } from '@/services/sendInOrder';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { CalendarClock, CircleX } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { ScheduledCard } from './ScheduledCard';
import { showScheduled } from './scheduledChanges';

const QUESTION_LENGTH = 120;

/** The scheduled messages of one conversation, or of all. */
export default function Zamanlanmis() {
  const { conv } = useLocalSearchParams<{ conv?: string }>();
  const conversationId = conv ? Number(conv) : null;
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const pro = useProConfig() ?? PRO_DEFAULTS;
  const { data, error, isPending, refetch } = useQuery({
    queryKey: chatKeys.scheduled(conversationId),
    queryFn: () => getApi().scheduledList(conversationId),
  });
  const conversations = useConversations().data?.list;
  const pull = usePullToRefresh(() => [refetch()]);
  const [edited, setEdited] = useState<ScheduledMessage | null>(null);

  const titleOf = (id: number) => {
    const row = conversations?.find((one) => one.id === id);
    return row && conversationTitle(row);
  };

  const cancel = useChange<ScheduledMessage>({
    order: 'scheduled messages',
    send: (item) => getApi().cancelScheduled(item.id),
    async find({ id }) {
      await getApi().cancelScheduled(id);
      // The answer would be the same for a message that has been sent meanwhile.
      return (await getApi().scheduledList(conversationId)).some((one) => one.id === id && one.status === 'cancelled');
    },
    done(_, { id }) {
      showScheduled(conversationId, id, (now) => ({ ...now, status: 'cancelled' }));
      toast.success('İptal edildi');
    },
    // It may have been sent meanwhile, or cancelled though no word of it came.
    failed: () => void refetch(),
  });
  const askToCancel = (item: ScheduledMessage) =>
    actionSheet.show({
      title: 'Zamanlanmış mesaj iptal edilsin mi?',
      message: cut(plainText(item.body), QUESTION_LENGTH),
      options: [
        {
          label: 'İptal et',
          icon: CircleX,
          destructive: true,
          onPress: () => cancel.run(item),
        },
      ],
    });

  const change = async (body: string, at: Date, silent: boolean) => {
    if (!edited) return;
    const { id } = edited;
    const send = () => getApi().updateScheduled(id, { body, send_at: at.toISOString(), silent });
    const changed = await repeated(send, newestGuard(`scheduled ${id}`)).catch((error) => {
      void refetch();
      throw error;
    });
    showScheduled(conversationId, changed.id, () => changed);
    toast.success('Güncellendi', `${formatWhen(at)} gönderilecek.`);
  };

  return (
    <View style={layout.screen}>
      <Header
        title="Zamanlanmış mesajlar"
        subtitle={conversationId === null ? 'Tüm sohbetler' : titleOf(conversationId)}
      />
      {isPending ? (
        <ListSkeleton rows={4} avatar={0} />
      ) : (
        <List
          data={data ?? []}
          keyExtractor={keyOf}
          renderItem={({ item }) => (
            <ScheduledCard
              item={item}
              place={conversationId === null ? (titleOf(item.conversation_id) ?? 'Sohbet') : null}
              onEdit={setEdited}
              onCancel={askToCancel}
            />
          )}
          refreshControl={<RefreshControl {...pull} />}
          contentContainerStyle={{ paddingTop: 4, paddingBottom: bottom + 16 }}
          ListHeaderComponent={error && <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />}
          ListEmptyComponent={
            error ? null : (
              <EmptyState
                icon={<CalendarClock size={30} color={colors.textSubtle} />}
                title="Zamanlanmış mesaj yok"
                text="Gönder düğmesine basılı tutun → Zamanla. Mesaj seçtiğiniz anda kendiliğinden gider."
              />
            )
          }
        />
      )}
      <ScheduleSheet
        open={edited !== null}
        // A late answer must not close the sheet of the next message.
        onClose={() => setEdited((now) => (now === edited ? null : now))}
        initialText={edited?.body ?? ''}
        initialAt={edited?.send_at}
        initialSilent={edited?.silent}
        onSchedule={change}
        pro={pro}
        accent={accent}
      />
    </View>
  );
}

const keyOf = ({ id }: ScheduledMessage): string => String(id);
