/*
 * Puts together the page of one conversation, whose id comes from the route. It gathers the
 * detail, the list row, the session and two configurations, has infoFacts turn them into one
 * object, and hands that to each section, so most rules are worked out once and not per section.
 * Until the detail is there, only a header with a skeleton or an error is shown.
 */
import { useLocalSearchParams } from 'expo-router';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { useProConfig } from '@/chat/engine/config/proChatSettings';
import { useConversations } from '@/chat/engine/conversations/conversationList';
import { useConversationDetail } from '@/chat/engine/threads/conversationDetail';
import { BadgeSection } from '@/chat/people/BadgeSection';
import { KeyboardRoom } from '@/platform/keyboard';
import { layout } from '@/ui/theme';
import { ErrorBanner, Header, ListSkeleton } from '@/ui/uiKit';
import { ChatSettings } from './ChatSettings';
import { HistorySection, LeavingSection } from './dangerSections';
import { InfoHead } from './InfoHead';
import { InfoTiles } from './InfoTiles';
import { infoFacts } from './infoFacts';
import { MembersSection } from './MembersSection';

/** The page about a conversation: members, settings, ways to leave it. */
export default function SohbetBilgi() {
  // Route parameters are strings; the strict comparison with the ids of the list below needs a
  // number.
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { bottom } = useSafeAreaInsets();
  const { data: detail, error, refetch } = useConversationDetail(id);
  // Undefined while the list is loading or when it lacks this conversation, so the sections have
  // to cope without a row.
  const row = useConversations().data?.list.find((one) => one.id === id);
  const me = useSession((session) => session.me);
  const { data: config } = useChatConfig();
  const pro = useProConfig();

  // The error is looked at only while there is no detail. Once there is one, a failed refresh
  // leaves the page standing.
  if (!detail) {
    return (
      <View style={layout.screen}>
        <Header title="Sohbet bilgisi" />
        {error ? <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} /> : <ListSkeleton rows={5} />}
      </View>
    );
  }

  // Comes after the check because the facts need a detail, whereas the hooks above must run on
  // each render.
  const facts = infoFacts({ detail, row, me, config, pro });
  // Taps are set to "handled" so that the save button of the name input reacts to the first tap
  // while the keyboard is open, instead of that tap merely closing it.
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header />
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={{ paddingBottom: bottom + 32 }}>
          <InfoHead facts={facts} />
          <InfoTiles facts={facts} />
          <BadgeSection badges={detail.badges} tell={({ desc }) => desc} size={22} />
          {!facts.direct && <MembersSection facts={facts} />}
          <ChatSettings facts={facts} />
          <HistorySection facts={facts} />
          <LeavingSection facts={facts} />
        </ScrollView>
      </KeyboardRoom>
    </View>
  );
}
