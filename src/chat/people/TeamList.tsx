import { useQuery } from '@tanstack/react-query';
import { useNavigation } from 'expo-router';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { TeamPerson } from '@/api/records/people';
import { chatKeys } from '@/chat/engine/chatKeys';
import { List } from '@/platform/list';
import { useChange } from '@/services/useChange';
import { UserSearch } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors } from '@/ui/theme';
import { EmptyState, ErrorBanner, ListSkeleton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { NewGroupRow } from './NewGroupRow';
import { PersonRow } from './PersonRow';
import { appearsIn } from './peopleRules';
import { goOnToConversation } from './talkTo';

export const useTeam = (enabled = true) =>
  useQuery({ queryKey: chatKeys.team, queryFn: () => getApi().team(), enabled });

/** The user's colleagues; a tap opens the conversation with one of them. */
export function TeamList({ typed, accent }: { typed: string; accent: string }) {
  const navigation = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const { data: team, error, refetch } = useTeam();
  const open = useChange({
    send: (userId: number) => getApi().openDirect(userId),
    done(conversationId) {
      if (navigation.isFocused()) goOnToConversation(conversationId);
    },
    failure: 'Sohbet açılamadı',
  });

  if (!team && !error) return <ListSkeleton rows={6} />;
  const shown = (team ?? []).filter(({ name, role, branch, handle }) => appearsIn(typed, name, role, branch, handle));
  return (
    <List
      data={shown}
      keyExtractor={keyOf}
      renderItem={({ item }) => (
        <PersonRow
          person={item}
          facts={[item.role, item.branch]}
          disabled={open.busy}
          onPress={() => open.run(item.id)}
          right={open.input === item.id && <Wheel color={accent} />}
        />
      )}
      {...searchedList}
      contentContainerStyle={{ paddingBottom: bottom + 16 }}
      ListHeaderComponent={<NewGroupRow accent={accent} />}
      ListEmptyComponent={
        team ? (
          <EmptyState
            icon={<UserSearch size={30} color={colors.textSubtle} />}
            title="Kimse bulunamadı"
            text={typed ? 'Aramanızla eşleşen ekip arkadaşı yok.' : 'Ekibinizde başka kullanıcı yok.'}
          />
        ) : (
          <View>
            <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />
          </View>
        )
      }
    />
  );
}

const keyOf = ({ id }: TeamPerson): string => String(id);
