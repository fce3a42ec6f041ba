import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import Animated, { FadeInDown, FadeOutDown, ReduceMotion } from 'react-native-reanimated';
import { getApi } from '@/api/apiFactory';
import type { MentionablePerson } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { type ActiveMention, suggestMentions } from '@/chat/engine/messages/mentionRules';
import { keepFocus } from '@/platform/keepFocus';
import { Avatar } from '@/ui/avatars';
import { AtSign } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

/** Shorter queries use the list of everybody. */
const LOOKUP_MIN = 2;
const FRESH_MS = 60_000;
const SUGGESTIONS = 6;
const NOBODY: MentionablePerson[] = [];

const cardIn = FadeInDown.duration(140).reduceMotion(ReduceMotion.System);
const cardOut = FadeOutDown.duration(110).reduceMotion(ReduceMotion.System);

/** The people who match the mention being typed. */
export function useMentionSuggestions(
  conversationId: number,
  mention: ActiveMention | null,
  myId: number | null,
): MentionablePerson[] {
  const query = mention?.query ?? '';
  const text = query.length >= LOOKUP_MIN ? query : '';
  const { data } = useQuery({
    queryKey: chatKeys.mentionable(conversationId, text),
    queryFn: () => getApi().mentionable(conversationId, text),
    enabled: mention !== null,
    staleTime: FRESH_MS,
    placeholderData: keepPreviousData,
  });
  if (!mention || !data) return NOBODY;
  return suggestMentions(data.people, query, { everyone: data.everyone, myId, limit: SUGGESTIONS });
}

interface MentionSuggestProps {
  items: readonly MentionablePerson[];
  onPick: (person: MentionablePerson) => void;
  accent: string;
}

export function MentionSuggest({ items, onPick, accent }: MentionSuggestProps) {
  if (!items.length) return null;
  return (
    <Animated.View entering={cardIn} exiting={cardOut} style={styles.card} {...keepFocus}>
      <ScrollView keyboardShouldPersistTaps="always" style={styles.list}>
        {items.map((person) => (
          <Suggestion key={person.id} person={person} accent={accent} onPick={onPick} />
        ))}
      </ScrollView>
    </Animated.View>
  );
}

function Suggestion({ person, accent, onPick }: { person: MentionablePerson } & Omit<MentionSuggestProps, 'items'>) {
  const { id, name, username, avatar } = person;
  const everyone = id === 0;
  return (
    <PlainButton
      onPress={() => {
        haptic.select();
        onPick(person);
      }}
      aria-label={everyone ? 'Herkesten bahset' : `${name}, @${username}`}
      android_ripple={{ color: alpha(colors.white, 0.08) }}
      style={styles.row}
      lit={colors.surface2}
    >
      {everyone ? (
        <View style={[styles.everyone, { backgroundColor: alpha(accent, 0.18) }]}>
          <AtSign size={17} color={accent} />
        </View>
      ) : (
        <Avatar uri={avatar} name={name} size={32} seed={String(id)} />
      )}
      <View style={layout.fill}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {name}
        </Text>
        <Text numberOfLines={1} style={type.caption}>
          {everyone ? '@herkes · sohbetteki herkese bildirim gider' : `@${username}`}
        </Text>
      </View>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  card: {
    ...layout.card,
    flexShrink: 1,
    marginHorizontal: 8,
    marginTop: 6,
    borderRadius: radius.lg,
    overflow: 'hidden',
  },
  list: { maxHeight: 232, flexGrow: 0 },
  row: { ...layout.row, gap: 10, minHeight: 52, paddingHorizontal: 12, paddingVertical: 6 },
  everyone: { ...layout.centred, width: 32, height: 32, borderRadius: 16 },
});
