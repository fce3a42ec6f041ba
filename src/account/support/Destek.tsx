/*
 * Lets support staff search for a person and opens the conversation with them. Destek holds the
 * typed text and mounts Results once the trimmed, debounced words are long enough. Results queries
 * the server and passes each person to a PersonRow, whose tap comes back to `open`. That goes
 * straight to a known conversation, or first asks the server for one through openSupport.
 */
import { useQuery } from '@tanstack/react-query';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { handleLine } from '@/api/displayNames';
import { errorMessage } from '@/api/errors';
import { inOneLine } from '@/api/formatters';
import type { SupportSearchResult } from '@/api/records/people';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useChange } from '@/services/useChange';
import { Avatar } from '@/ui/avatars';
import { Search } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { alpha, colors, layout, type } from '@/ui/theme';
import { EmptyState, Header, ListSkeleton, PlainButton, SearchBox } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { Wheel } from '@/ui/Wheel';

const PAUSE_MS = 350;
/**
 * Counted after trimming, so " a " still shows the prompt. The prompt spells out the number 2
 * itself and has to change along with this.
 */
const SHORTEST = 2;

/**
 * Replaces the search screen instead of stacking on it, so going back from the conversation does
 * not return here.
 */
const openConversation = (id: number) => router.replace(`/sohbet/${id}`);

/** The product's support staff look for somebody of a business and write to them. */
export default function Destek() {
  const [typed, setTyped] = useState('');
  // Trimming comes before the pause, so a space typed at the end leaves the words as they are and
  // starts no new search.
  const words = useDebounced(typed.trim(), PAUSE_MS);
  return (
    <View style={layout.screen}>
      <Header title="Kullanıcıya yaz" subtitle="Mirelo Destek" />
      <SearchBox text={typed} onChange={setTyped} placeholder="Ad, e-posta, @kullanıcı ya da işletme" autoFocus />
      <KeyboardRoom>
        {words.length < SHORTEST ? (
          <EmptyState
            icon={<Search size={30} color={colors.textMuted} />}
            title="İşletme kullanıcısı arayın"
            text="En az 2 harf yazın."
          />
        ) : (
          <Results key={words} words={words} />
        )}
      </KeyboardRoom>
    </View>
  );
}

/**
 * Destek keys this component by the words, so a new search mounts it afresh and carries over no
 * state from the last one.
 */
function Results({ words }: { words: string }) {
  const navigation = useNavigation();
  const { bottom } = useSafeAreaInsets();
  // The words are part of the key, which gives each search its own cache entry. If the first
  // request fails, `data` stays undefined, the list is empty, and its empty state shows the error
  // message.
  const { data, error, isPending } = useQuery({
    queryKey: ['support-search', words],
    queryFn: () => getApi().supportSearch(words),
  });
  // The rows compare their id with the `input` of this change to find the one that shows the
  // wheel.
  const support = useChange({
    send: ({ id }: SupportSearchResult) => getApi().openSupport(id),
    onScreen(conversation) {
      // On a slow line the user may have gone elsewhere.
      if (navigation.isFocused()) openConversation(conversation);
    },
    failure: 'Açılamadı',
  });
  // A person with a conversation_id needs no request; for anybody else the navigation waits until
  // openSupport has answered.
  const open = (person: SupportSearchResult) => {
    if (person.conversation_id) openConversation(person.conversation_id);
    else support.run(person);
  };
  if (isPending) return <ListSkeleton rows={4} />;
  return (
    <List
      {...searchedList}
      data={data ?? []}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <PersonRow person={item} busy={support.input?.id === item.id} onOpen={open} />}
      contentContainerStyle={{ paddingTop: 8, paddingBottom: bottom + 24 }}
      ListEmptyComponent={<EmptyState title="Sonuç yok" text={error && errorMessage(error)} />}
    />
  );
}

interface PersonRowProps {
  person: SupportSearchResult;
  busy: boolean;
  onOpen(person: SupportSearchResult): void;
}

function PersonRow({ person, busy, onOpen }: PersonRowProps) {
  const { id, name, avatar, business, role, handle, business_active } = person;
  // A person of an inactive business stays in the list and can be opened; the line about them
  // merely gets "pasif işletme" at its end.
  const about = inOneLine(business, role, handleLine(name, handle));
  return (
    <PlainButton
      onPress={() => onOpen(person)}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
      lit={alpha(colors.white, 0.04)}
    >
      <Avatar uri={avatar} name={name} size={44} seed={id} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {name}
        </Text>
        <Text numberOfLines={2} style={type.caption}>
          {business_active ? about : `${about} · pasif işletme`}
        </Text>
      </View>
      {busy && <Wheel color={colors.textSubtle} />}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  row: { ...layout.row, gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
  texts: { flex: 1, gap: 2 },
});
