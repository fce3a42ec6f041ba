/*
 * Loads one conversation by the id in the route and lays out its info sections. The detail is
 * joined with the conversation's row in the list, the current user and two configs into a single
 * facts object. The sections below the header work from those facts and one shared changes object
 * rather than querying here again. Until the detail arrives, a skeleton or an error with a retry
 * stands in.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { KeyboardRoom } from '@/platform/keyboard';
import { colors } from '@/ui/theme';
import { ErrorBanner, Header, ListSkeleton } from '@/ui/uiKit';
import { chatKeys } from '../../chatKeys';
import { useChatConfig } from '../../engine/chatConfigQuery';
import { useConversations } from '../../engine/conversationList';
import { useProConfig } from '../../engine/proChatSettings';
import { ChatSettings } from '../info/ChatSettings';
import { HistorySection, LeavingSection } from '../info/endings';
import { InfoHead } from '../info/InfoHead';
import { InfoTiles } from '../info/InfoTiles';
import { infoFacts } from '../info/infoFacts';
import { MembersSection } from '../info/MembersSection';
import { useChanges } from '../info/useChanges';
import { BadgeSection } from '../people/BadgeSection';

/** What a conversation is, and everything that can be done with it as a whole. */
export default function SohbetBilgi() {
  // Route parameters are strings, while the list lookup below compares with ===, so the id has to
  // become a number first.
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { bottom } = useSafeAreaInsets();
  const {
    data: detail,
    error,
    refetch,
  } = useQuery({ queryKey: chatKeys.conversation(id), queryFn: () => getApi().conversation(id) });
  // Undefined while the list is loading or when it does not hold this conversation; the screen
  // does not wait for it.
  const row = useConversations().data?.list.find((one) => one.id === id);
  const me = useSession((session) => session.me);
  const { data: config } = useChatConfig();
  const pro = useProConfig();
  const changes = useChanges();

  // Tests the data, not the error: when a later refetch fails, the detail already loaded stays on
  // screen.
  if (!detail) {
    return (
      <View style={styles.screen}>
        <Header title="Sohbet bilgisi" />
        {error ? <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} /> : <ListSkeleton rows={5} />}
      </View>
    );
  }

  // Worked out on every render, so a change in any of the five sources reaches the sections.
  const facts = infoFacts({ detail, row, me, config, pro });
  const part = { facts, changes };
  return (
    <View style={styles.screen}>
      <KeyboardRoom>
        <Header />
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={{ paddingBottom: bottom + 32 }}>
          <InfoHead {...part} />
          <InfoTiles {...part} />
          <BadgeSection badges={detail.badges} tell={({ desc }) => desc} size={22} />
          {!facts.direct && <MembersSection {...part} />}
          <ChatSettings {...part} />
          <HistorySection {...part} />
          <LeavingSection {...part} />
        </ScrollView>
      </KeyboardRoom>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
