/*
 * Builds the tab from which the user reaches the other parts of the app: links, a preview of the
 * inbox, quick actions, the modules and the settings. The access decides what appears. Without v11
 * only the links and a note about the server remain; with it, a user who still needs a tenant gets
 * the tenant picker in place of the operations. The parts read the inbox through the same hook
 * instead of passing it down, and the screen renews it when pulled.
 */
import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { trUpper } from '@/api/formatters';
import { useSession } from '@/api/sessionStore';
import { useCommunityEnabled } from '@/community/core/communityStores';
import { useAccent } from '@/ui/accent';
import { Bell, ChevronRight, CircleCheck, Inbox, Lock, Package, Plus, Settings, UsersRound } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { EmptyState, PlainButton, Skeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { BranchButton, PickTenant, QueryError, ServerUpdateNote } from '../core/biz';
import type { BizAccess } from '../core/bizAccessRules';
import { useBizAccess, useInbox, useUnreadNotifications } from '../core/bizHooks';
import { visibleModules } from '../core/bizModules';
import { ROUTES } from '../core/bizRoutes';
import { InboxRow, openInboxItem } from './inboxRows';
import { LinkTile, ModuleTile, QuickAction } from './operationsParts';

/** How many things of the inbox are shown here. */
const PREVIEW = 3;

/**
 * Returns a handler and does not navigate by itself, so it can be given straight to onPress:
 * open(ROUTES.stock) only prepares the step, and the press carries it out.
 */
const open = (href: string) => () => router.push(href as Href);

/** The tab "Daha": the way to everything else, and what waits there. */
export default function Islemler() {
  const { top } = useSafeAreaInsets();
  const access = useBizAccess();
  const inbox = useInbox();
  const pull = usePullToRefresh(() => [inbox.refetch()]);
  // The pull is offered only with inbox access, because the inbox is the one thing it renews. The
  // settings row and the preview do not depend on a chosen tenant; the operations do.
  return (
    <ScrollView
      style={layout.screen}
      contentContainerStyle={[styles.content, { paddingTop: top + space.lg }]}
      refreshControl={access.inbox ? <RefreshControl {...pull} /> : undefined}
    >
      <TitleRow withBranch={access.v11 && !access.needsTenant} />
      <Links />
      {access.v11 ? (
        <>
          <SectionTitle title="Şimdi ilgilenmeniz gerekenler" />
          <InboxPreview />
          {access.needsTenant ? <PickTenant /> : <Operations access={access} />}
          <SettingsRow />
        </>
      ) : (
        <ServerUpdateNote compact />
      )}
    </ScrollView>
  );
}

/**
 * The branch button is left out while a tenant is still to be chosen. The name below the title is
 * optional too: the selector gives undefined when there is no user or no tenant, and the line then
 * disappears.
 */
function TitleRow({ withBranch }: { withBranch: boolean }) {
  const tenant = useSession(({ me }) => me?.tenant?.name);
  return (
    <View style={styles.title}>
      <View style={styles.name}>
        <Text role="heading" style={type.display}>
          Daha
        </Text>
        {tenant ? (
          <Text style={type.caption} numberOfLines={2}>
            {tenant}
          </Text>
        ) : null}
      </View>
      {withBranch && <BranchButton />}
    </View>
  );
}

/**
 * The unread count is undefined until its query has answered and is passed on like that. The
 * community tile depends on a switch that can change at run time, so the row holds two or three
 * tiles.
 */
function Links() {
  const { data: unread } = useUnreadNotifications();
  const community = useCommunityEnabled(({ on }) => on);
  return (
    <View style={styles.links}>
      <LinkTile icon={Bell} label="Bildirimler" count={unread} onPress={() => router.navigate('/bildirimler')} />
      {community && <LinkTile icon={UsersRound} label="Topluluk" onPress={() => router.navigate('/topluluk')} />}
      <LinkTile icon={Settings} label="Ayarlar" onPress={() => router.navigate('/ayarlar')} />
    </View>
  );
}

/**
 * The capitals are made by trUpper, because the plain toUpperCase of JavaScript turns the Turkish
 * "i" into "I" and not into "İ".
 */
const SectionTitle = ({ title }: { title: string }) => (
  <Text role="heading" style={styles.section}>
    {trUpper(title)}
  </Text>
);

/**
 * Shows the first few items of the inbox inside one box. The cases are tested in a fixed order:
 * waiting, failed, empty, filled. An error goes before the data here, so a failed request replaces
 * the preview, and data can be read without a further test once both checks have passed.
 */
function InboxPreview() {
  const { data, isPending, error, refetch } = useInbox();
  // A local function lets each case return early while all of them share the box drawn around the
  // result.
  const content = (): ReactNode => {
    if (isPending) return [0, 1].map((index) => <InboxPlaceholder key={index} />);
    if (error) return <QueryError error={error} onRetry={() => void refetch()} />;
    if (!data.items.length) return <NothingWaits />;
    // The last row is judged by the whole list and not by the preview. With 5 items the indexes 0
    // to 2 never reach 4, so no row counts as last and the link to the whole inbox follows below
    // them. With exactly 3 items index 2 is the last and no link is drawn.
    const { length } = data.items;
    return (
      <>
        {data.items.slice(0, PREVIEW).map((item, index) => (
          <InboxRow key={item.key} item={item} last={index === length - 1} onPress={openInboxItem} />
        ))}
        {length > PREVIEW && <WholeInbox count={length} />}
      </>
    );
  };
  return <View style={styles.box}>{content()}</View>;
}

/**
 * Uses the same row style as the note for an empty inbox, so the box keeps much the same height
 * when the answer replaces the two placeholders.
 */
const InboxPlaceholder = () => (
  <View style={styles.row}>
    <Skeleton width={40} height={40} radius={12} />
    <View style={[layout.fill, styles.bars]}>
      <Skeleton width="60%" height={13} />
      <Skeleton width="40%" height={11} />
    </View>
  </View>
);

const NothingWaits = () => (
  <View style={styles.row}>
    <CircleCheck size={26} color={colors.success} />
    <View style={layout.fill}>
      <Text style={type.bodyStrong}>Her şey yolunda</Text>
      <Text style={type.small}>Bekleyen onay, çağrı ya da stok uyarısı yok.</Text>
    </View>
  </View>
);

/**
 * The count is the number of items that were loaded, including the ones already shown above: with
 * 5 items the link says 5, not 2.
 */
function WholeInbox({ count }: { count: number }) {
  const accent = useAccent();
  return (
    <PlainButton onPress={open(ROUTES.inbox)} style={styles.all} lit={colors.surface2}>
      <Text style={[type.bodyStrong, { color: accent }]}>Tümünü gör ({count})</Text>
      <ChevronRight size={18} color={accent} />
    </PlainButton>
  );
}

/**
 * The quick actions appear only when the user may create requests or write stock. The shortcut to
 * the inbox comes along with them but does not bring up the row alone, since the preview above
 * already leads there.
 */
function Operations({ access }: { access: BizAccess }) {
  const { mrCreate, stockWrite } = access;
  // This is undefined until the inbox has loaded and is handed to the badge functions like that,
  // so each of them must cope with it. A module without a badge function counts as 0.
  const { data: inbox } = useInbox();
  // Which modules the user sees is decided by visibleModules from the access alone. An empty
  // result is a normal case for some roles and gets its own explanation instead of an empty grid.
  const modules = visibleModules(access);
  return (
    <>
      {(mrCreate || stockWrite) && (
        <View style={styles.actions}>
          {mrCreate && <QuickAction label="Yeni talep" icon={Plus} onPress={open(ROUTES.newRequest)} />}
          {stockWrite && <QuickAction label="Stok say" icon={Package} onPress={open(ROUTES.stock)} />}
          <QuickAction label="Gelen kutusu" icon={Inbox} onPress={open(ROUTES.inbox)} />
        </View>
      )}
      <SectionTitle title="Modüller" />
      {modules.length ? (
        <View style={styles.grid}>
          {modules.map((module) => (
            <ModuleTile key={module.key} m={module} count={module.badge?.(inbox) ?? 0} />
          ))}
        </View>
      ) : (
        <EmptyState
          icon={<Lock size={30} color={colors.textMuted} />}
          title="Size açık modül yok"
          text="Rolünüz bu işletmede rapor, stok ya da talep modüllerini kullanmıyor. Mesajlar ve bildirimler her zaman açık."
        />
      )}
    </>
  );
}

/**
 * Stands outside the operations so that the notification settings can be reached before a tenant
 * is chosen.
 */
const SettingsRow = () => (
  <PlainButton onPress={open(ROUTES.notificationSettings)} style={[styles.box, styles.row]} lit={colors.surface2}>
    <Bell size={20} color={colors.textMuted} />
    <View style={layout.fill}>
      <Text style={type.bodyStrong}>Bildirim ayarları</Text>
      <Text style={type.small}>Hangi konularda bildirim alacağınızı seçin</Text>
    </View>
    <ChevronRight size={18} color={colors.textFaint} />
  </PlainButton>
);

/**
 * "box" clips its content so that the rows inside follow its round corners. "row" is shared by the
 * placeholders, the note for an empty inbox and the settings row, so a change of its height or
 * padding moves all three.
 */
const styles = StyleSheet.create({
  content: { padding: space.lg, paddingBottom: space.xxl, gap: space.md },
  title: { ...layout.row, flexWrap: 'wrap', gap: space.md },
  name: { flexGrow: 1, maxWidth: '100%' },
  links: { flexDirection: 'row', gap: space.sm },
  section: { ...type.label, marginTop: space.sm, marginLeft: 4 },
  box: { ...layout.card, borderRadius: radius.lg, overflow: 'hidden' },
  row: { ...layout.row, gap: space.md, minHeight: 64, padding: 14 },
  bars: { gap: 8 },
  all: { ...layout.row, justifyContent: 'center', gap: 4, minHeight: 48 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6, rowGap: space.sm },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
});
