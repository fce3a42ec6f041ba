/*
 * Lists the inbox of the business and keeps it fresh while the screen is in view. The screen owns
 * the query and hands it to the body, so the subtitle in the header and the list below come from
 * the same result. The body stands behind the module gate, which asks for the inbox access.
 * Besides the timer, the list can be renewed by pulling it down or, after a failure with nothing
 * to show, by the retry of the error view.
 */
import { type Href, router, useIsFocused } from 'expo-router';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatTime, inOneLine } from '@/api/formatters';
import type { Inbox, InboxItem } from '@/api/records/business';
import { List } from '@/platform/list';
import { Bell, CircleCheck } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { EmptyState, Header, IconButton, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { BranchButton, ModuleGate, QueryError } from '../core/biz';
import { useInbox, useMarkPushNotificationRead } from '../core/bizHooks';
import { ROUTES } from '../core/bizRoutes';
import { InboxRow, openInboxItem } from './inboxRows';

/**
 * The pause between two polls, in milliseconds: 30 seconds.
 */
const EVERY_MS = 30_000;

/** Everything in the business that waits for somebody. */
export default function GelenKutusu() {
  useMarkPushNotificationRead();
  const isFocused = useIsFocused();
  // The interval is false while another screen has the focus, which stops the polling, and 30000
  // once this one has it again.
  const inbox = useInbox({ refetchInterval: isFocused && EVERY_MS });
  return (
    <View style={layout.screen}>
      <Header
        title="Gelen kutusu"
        subtitle={inbox.data && subtitleOf(inbox.data)}
        right={
          <IconButton label="Bildirim ayarları" onPress={() => router.push(ROUTES.notificationSettings as Href)}>
            <Bell size={21} color={colors.text} />
          </IconButton>
        }
      />
      <BranchButton style={styles.branch} />
      <ModuleGate allowed={(access) => access.inbox}>
        <InboxBody inbox={inbox} />
      </ModuleGate>
    </View>
  );
}

/**
 * The count is the total sent by the server, not the length of the list; the list only decides
 * between the two wordings. The time is the server's generated_at, so it tells how old the figures
 * are and not when the phone last drew them.
 */
const subtitleOf = ({ items, total, generated_at }: Inbox): string =>
  inOneLine(items.length ? `${total} iş bekliyor` : 'Bekleyen iş yok', formatTime(generated_at));

/**
 * Data is tested before the error. A failed poll therefore leaves the list standing as long as
 * there is an earlier answer, and the error view appears only when there is nothing to show. With
 * neither data nor error the first answer is still awaited, and the skeleton is drawn.
 */
function InboxBody({ inbox: { data, error, refetch } }: { inbox: ReturnType<typeof useInbox> }) {
  const { bottom } = useSafeAreaInsets();
  const pull = usePullToRefresh(() => [refetch()]);
  if (!data) {
    return error ? <QueryError error={error} onRetry={() => void refetch()} /> : <ListSkeleton rows={5} avatar={40} />;
  }
  const { items } = data;
  // The rows together look like one card, though each is a list cell of its own: every cell draws
  // the sides, the first adds the top with its round corners and the last the bottom. A single
  // item is both first and last and gets the full frame.
  return (
    <List
      data={items}
      keyExtractor={({ key }: InboxItem) => key}
      renderItem={({ item, index }) => (
        <View style={[styles.card, index === 0 && styles.first, index === items.length - 1 && styles.last]}>
          <InboxRow item={item} last={index === items.length - 1} onPress={openInboxItem} />
        </View>
      )}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingTop: space.sm, paddingBottom: bottom + space.xl }}
      ListEmptyComponent={
        <EmptyState
          icon={<CircleCheck size={30} color={colors.success} />}
          title="Her şey yolunda"
          text="Onay bekleyen talep, garson çağrısı ya da kritik stok yok. Yeni bir iş çıkınca burada görünür."
        />
      }
      ListFooterComponent={
        items.length ? (
          <Text style={styles.footer}>
            Listede yalnızca sizin yetkinizdeki işler var. Ayarlardan konu seçebilirsiniz.
          </Text>
        ) : null
      }
    />
  );
}

/**
 * Only "first" and "last" carry the horizontal borders and the corners. The clipping in "card"
 * keeps the content of a row inside those corners.
 */
const styles = StyleSheet.create({
  branch: { alignSelf: 'flex-start', marginHorizontal: space.lg },
  card: {
    marginHorizontal: space.lg,
    borderLeftWidth: 1,
    borderRightWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  first: { borderTopWidth: 1, borderTopLeftRadius: radius.lg, borderTopRightRadius: radius.lg },
  last: { borderBottomWidth: 1, borderBottomLeftRadius: radius.lg, borderBottomRightRadius: radius.lg },
  footer: { ...type.caption, textAlign: 'center', paddingHorizontal: space.xxl, paddingTop: space.lg },
});
