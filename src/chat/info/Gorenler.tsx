/*
 * Lists who has read, received or not yet received one message, named by the conversation and
 * message ids in the route. A single query supplies the screen: it repeats on a timer, and its
 * refetch also serves pulling down and the retry button of the error banner. The three lists of
 * the answer go to one Group component each, followed by a note when some people hide their read
 * receipts. Error and data are drawn independently, so after a failed refresh the last known lists
 * stay visible below the banner.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import { trUpper } from '@/api/formatters';
import type { ReadReceipts } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { Avatar } from '@/ui/avatars';
import { CheckCheck, Clock, EyeOff, type LucideIcon } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { ErrorBanner, Header, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';

/**
 * In milliseconds: 15 seconds, or about four requests a minute while the screen is mounted.
 */
const REFRESH_MS = 15_000;
/**
 * Read and delivered share the same icon, so this colour is what sets them apart; the other groups
 * fall back to the muted default.
 */
const READ_COLOR = '#7dd3fc';

/** Who has received and who has read one of the user's messages in a group. */
export default function Gorenler() {
  const { conv = '', mid = '' } = useLocalSearchParams<{ conv: string; mid: string }>();
  const { bottom } = useSafeAreaInsets();
  // isPending holds only until the first answer or final failure, so the skeleton does not replace
  // the lists again on later refreshes.
  const { data, error, isPending, isRefetching, refetch } = useQuery({
    queryKey: chatKeys.receipts(conv, mid),
    // The cache key uses the route strings as they are; the numbers are made just for the request.
    queryFn: () => getApi().receipts(Number(conv), Number(mid)),
    refetchInterval: REFRESH_MS,
  });
  const pull = usePullToRefresh(() => [refetch()]);
  return (
    <View style={layout.screen}>
      <Header title="Görenler" subtitle="Mesaj bilgisi" />
      {isPending ? (
        <ListSkeleton rows={4} />
      ) : (
        <ScrollView
          refreshControl={<RefreshControl {...pull} refreshing={isRefetching} />}
          contentContainerStyle={{ paddingBottom: bottom + 24 }}
        >
          {error && <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />}
          {data && (
            <>
              <Group title="Okudu" Icon={CheckCheck} color={READ_COLOR} people={data.read} nobody="Henüz okuyan yok" />
              <Group title="İletildi" Icon={CheckCheck} people={data.delivered} nobody="—" />
              <Group title="Bekliyor" Icon={Clock} people={data.pending} nobody="Herkese ulaştı" />
              {data.hidden > 0 && (
                <View style={styles.hidden}>
                  <EyeOff size={16} color={colors.textSubtle} />
                  <Text style={styles.hiddenText}>
                    {`${data.hidden} kişi okundu bilgisini kapattı; en fazla “İletildi”de görünür.`}
                  </Text>
                </View>
              )}
            </>
          )}
        </ScrollView>
      )}
    </View>
  );
}

/**
 * What one group of people needs to be drawn; the colour may be left out.
 */
interface GroupProps {
  title: string;
  Icon: LucideIcon;
  color?: string;
  /**
   * Typed after the read list, but the delivered and pending lists are passed here too, so all
   * three must keep compatible entries.
   */
  people: ReadReceipts['read'];
  /** Shown when there are no names. */
  nobody: string;
}

/**
 * Draws a heading with a count, then the people. The count is taken from the list itself, so
 * heading and names cannot disagree: an empty read list gives a heading ending in "· 0" with the
 * nobody text below. The id is both the React key and the avatar seed, so it must be unique within
 * a list.
 */
function Group({ title, Icon, color = colors.textMuted, people, nobody }: GroupProps) {
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Icon size={17} color={color} />
        <Text role="heading" style={type.label}>
          {`${trUpper(title)} · ${people.length}`}
        </Text>
      </View>
      {people.map(({ id, name, avatar }) => (
        <View key={id} style={styles.person}>
          <Avatar uri={avatar} name={name} size={36} seed={id} />
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
        </View>
      ))}
      {people.length === 0 && <Text style={styles.nobody}>{nobody}</Text>}
    </View>
  );
}

/**
 * The note about hidden receipts is not a card and is set in further, 24 against 16. The flex of
 * its text makes the long sentence wrap beside the icon instead of running past the edge.
 */
const styles = StyleSheet.create({
  card: {
    ...layout.card,
    marginHorizontal: 16,
    marginTop: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: radius.lg,
  },
  head: { ...layout.row, gap: 8, paddingBottom: 6 },
  person: { ...layout.row, gap: 12, minHeight: 50 },
  name: { ...type.body, flex: 1 },
  nobody: { ...type.small, paddingVertical: 6 },
  hidden: { flexDirection: 'row', gap: 10, marginHorizontal: 24, marginTop: 16 },
  hiddenText: { ...type.small, flex: 1, color: colors.textSubtle },
});
