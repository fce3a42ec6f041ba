import { useQuery } from '@tanstack/react-query';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import { chatKeys } from '@/chat/engine/chatKeys';
import { dragClosesKeyboard } from '@/platform/keyboard';
import { AtSign, TriangleAlert, UserSearch } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { EmptyState, ListSkeleton, LoadFailure } from '@/ui/uiKit';
import { PersonResult } from './PersonResult';
import { SEARCH_FROM } from './peopleRules';

interface PeopleSearchProps {
  wanted: string;
  personal: boolean;
  accent: string;
}

/** Finds people by their username, and private people by their name too. */
export function PeopleSearch({ wanted, personal, accent }: PeopleSearchProps) {
  const { bottom } = useSafeAreaInsets();
  const isLongEnough = wanted.length >= SEARCH_FROM;
  const { data, error, refetch, isFetching } = useQuery({
    queryKey: chatKeys.people(wanted),
    queryFn: () => getApi().searchPeople(wanted),
    enabled: isLongEnough,
  });
  if (!isLongEnough) return <Hint personal={personal} accent={accent} />;
  if (!data) {
    if (!error) return <ListSkeleton rows={3} />;
    return (
      <LoadFailure title="Aranamadı" text={errorMessage(error)} busy={isFetching} onRetry={() => void refetch()} />
    );
  }
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={dragClosesKeyboard}
      contentContainerStyle={[styles.list, { paddingBottom: bottom + 16 }]}
    >
      {data.suspended && (
        <View role="alert" accessibilityLiveRegion="polite" style={styles.warning}>
          <TriangleAlert size={17} color={colors.warning} />
          <Text style={styles.warningText}>İşletmeler arası mesajlaşmanız askıya alındı; istek gönderemezsiniz.</Text>
        </View>
      )}
      {data.results.map((person) => (
        <PersonResult key={person.id} p={person} accent={accent} />
      ))}
      {data.results.length === 0 && (
        <EmptyState
          icon={<UserSearch size={30} color={colors.textSubtle} />}
          title="Kimse bulunamadı"
          text={`@${wanted} ile başlayan kullanıcı yok.`}
        />
      )}
    </ScrollView>
  );
}

function Hint({ personal, accent }: Pick<PeopleSearchProps, 'personal' | 'accent'>) {
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.hint}>
      <View style={[styles.sign, { backgroundColor: alpha(accent, 0.16) }]}>
        <AtSign size={40} color={accent} />
      </View>
      <Text role="heading" style={styles.title}>
        {personal ? 'Arkadaşlarını bul' : 'Başka işletmelerden kişiler'}
      </Text>
      <Text style={styles.text}>
        {personal
          ? 'Kullanıcı adını yazarak Mirelo kullanıcılarını bul. İlk mesaj bir istek olarak gider; kabul edince yazışabilirsiniz.'
          : 'Kullanıcı adını yazarak başka işletmelerdeki Mirelo kullanıcılarını bulun. İlk mesaj bir istek olarak gider.'}
      </Text>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, paddingTop: 6 },
  warning: {
    ...layout.row,
    gap: 10,
    marginHorizontal: 16,
    marginBottom: 8,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: colors.warningSoft,
  },
  warningText: { ...type.small, flex: 1, color: colors.warningText },
  hint: { alignItems: 'center', gap: 10, paddingHorizontal: 32, paddingTop: 44, paddingBottom: 24 },
  sign: {
    ...layout.centred,
    width: 84,
    height: 84,
    borderRadius: 42,
    marginBottom: 6,
  },
  title: { ...type.title, textAlign: 'center' },
  text: { ...type.small, textAlign: 'center', fontSize: 14.5, lineHeight: 21, maxWidth: 320 },
});
