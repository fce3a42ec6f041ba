/*
 * Shows a person's page for the id in the route. Kisi loads the person and shows a skeleton or an
 * error until there is one; Page then lays out the profile. The relation to the signed-in user
 * decides what is offered: a button to talk, a notice about a block, and a menu for reporting.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { openReport } from '@/account/core/reportTarget';
import { errorMessage, getApi } from '@/api/apiFactory';
import { handleLine } from '@/api/displayNames';
import { formatLongDate, inOneLine } from '@/api/formatters';
import type { Person } from '@/api/records/people';
import { isPlatformOwner, useSession } from '@/api/sessionStore';
import { chatKeys } from '@/chat/engine/chatKeys';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { Avatar } from '@/ui/avatars';
import { Ban, EllipsisVertical, Flag, MessageCircle, UserX } from '@/ui/icons';
import { colors, layout, radius, textOn, type } from '@/ui/theme';
import { Button, EmptyState, Header, IconButton, ListSkeleton } from '@/ui/uiKit';
import { BadgeSection } from './BadgeSection';
import { pageOffer } from './peopleRules';
import { useTalk } from './talkTo';

/** A person's page. */
export default function Kisi() {
  // Route params are strings: "42" goes into the cache key as it is and is turned into the number
  // 42 for the request.
  const { id } = useLocalSearchParams<{ id: string }>();
  const { data: person, error } = useQuery({
    queryKey: chatKeys.person(id),
    queryFn: () => getApi().person(Number(id)),
  });
  // Data is checked before the error, because a query keeps its earlier data when a refetch fails.
  // The page then stays, and the error shows only when there is no person at all.
  if (person) return <Page person={person} />;
  return (
    <View style={layout.screen}>
      <Header title="Kişi" />
      {error ? (
        <EmptyState
          icon={<UserX size={30} color={colors.textSubtle} />}
          title="Kişi bulunamadı"
          text={errorMessage(error)}
        />
      ) : (
        <ListSkeleton rows={3} />
      )}
    </View>
  );
}

function Page({ person }: { person: Person }) {
  const { id, name, handle, avatar, role, branch, business, personal, bio, badges, relation } = person;
  const { bottom } = useSafeAreaInsets();
  // Subscribes to the session, so the page follows a change of the signed-in user.
  const me = useSession((session) => session.me);
  // Without a session the left side is undefined, so the page counts as somebody else's.
  const isSelf = me?.user.id === id;
  // Also decides whether the header has a menu at all, since reporting is its only entry.
  const canReport = !isSelf && relation.state !== 'support' && !isPlatformOwner(me);
  // Empty parts are dropped, and the Set shows equal texts only once while keeping the order. A
  // role and a branch with the same text therefore appear as one; with no branch, the line is just
  // handle and role without a trailing dot.
  const facts = new Set([handleLine(name, handle), role, branch].filter(Boolean));
  // A business name wins over the note for a personal account. An empty name counts as none, and
  // with neither of them the line is left out.
  const place = business || (personal ? 'Kişisel hesap' : null);
  return (
    <View style={layout.screen}>
      <Header
        right={
          canReport && (
            <IconButton label="Diğer seçenekler" onPress={() => showMenu(person)}>
              <EllipsisVertical size={21} color={colors.text} />
            </IconButton>
          )
        }
      />
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + 32 }}>
        <View style={styles.head}>
          <Avatar uri={avatar} name={name} seed={id} size={104} />
          <Text role="heading" style={styles.name}>
            {name}
          </Text>
          <Text style={styles.facts}>{[...facts].join(' · ')}</Text>
          {place && <Text style={styles.place}>{place}</Text>}
          {bio ? <Text style={styles.bio}>{bio}</Text> : null}
          {relation.blocked && (
            <View style={styles.blocked}>
              <Ban size={16} color={colors.warning} />
              <Text style={styles.blockedText}>
                {relation.blocked === 'me' ? 'Bu kişiyi engellediniz.' : 'Bu kişiyle mesajlaşamazsınız.'}
              </Text>
            </View>
          )}
          {!isSelf && !relation.blocked && <TalkButton person={person} bySupport={isPlatformOwner(me)} />}
        </View>
        <BadgeSection badges={badges} tell={({ desc, since }) => inOneLine(desc, since && formatLongDate(since))} />
      </ScrollView>
    </View>
  );
}

/**
 * A component of its own, because hooks may not be called conditionally: useTalk runs only while
 * the button is on screen, so neither on one's own page nor when a block exists.
 */
function TalkButton({ person, bySupport }: { person: Person; bySupport: boolean }) {
  const accent = useAccent();
  // bySupport goes to both useTalk and pageOffer, so that the button's action and its text follow
  // the same case. While busy is true, the button shows that it is loading.
  const { run, busy } = useTalk(person, bySupport);
  // The text is shown even when the button is disabled, so it can tell why talking is not
  // possible.
  const { text, enabled } = pageOffer(person.relation, bySupport);
  return (
    <Button
      title={text}
      icon={<MessageCircle size={19} color={textOn(accent)} />}
      disabled={!enabled}
      loading={busy}
      onPress={() => run()}
      style={styles.talk}
    />
  );
}

function showMenu({ id, name, avatar, relation }: Person): void {
  // "as const" keeps the type field as the literal 'user' instead of any string. A conversation id
  // of null becomes undefined, so the target simply has no conversation.
  const target = {
    type: 'user',
    userId: id,
    conversationId: relation.conversation_id ?? undefined,
    name,
    avatar,
  } as const;
  actionSheet.show({
    title: name,
    options: [
      {
        label: 'Bildir',
        icon: Flag,
        destructive: true,
        // Only the choice of this row opens the report; opening the menu itself does nothing
        // further.
        onPress: () => openReport(target),
      },
    ],
  });
}

/**
 * Later keys override the spread ones, so the sizes given after type.title and type.small win. In
 * bio, layout.card comes after type.body and wins where both set the same key.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 6, paddingHorizontal: 16, paddingTop: 8 },
  name: { ...type.title, fontSize: 24, lineHeight: 30, textAlign: 'center', marginTop: 10 },
  facts: { ...type.small, fontSize: 14.5, textAlign: 'center' },
  place: { ...type.small, color: colors.textSubtle, textAlign: 'center' },
  bio: {
    ...type.body,
    ...layout.card,
    alignSelf: 'stretch',
    textAlign: 'center',
    marginTop: 10,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: radius.lg,
    overflow: 'hidden',
  },
  blocked: { ...layout.row, gap: 7, marginTop: 10 },
  blockedText: { ...type.small, color: colors.warningText },
  talk: { alignSelf: 'stretch', marginTop: 14 },
});
