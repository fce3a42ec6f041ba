import { type Href, router, usePathname } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';
import { useEffect } from 'react';
import { usePersonal } from '@/api/accountHooks';
import { homePath } from '@/api/accountRules';
import { useBizAccess, useInbox, useUnreadNotifications } from '@/business/core/bizHooks';
import { ROUTES } from '@/business/core/bizRoutes';
import { useChatCounts } from '@/chat/engine/conversations/conversationList';
import { realtime } from '@/chat/engine/realtime/realtime';
import { refreshCommunityUnread, useCommunityConfig, useCommunityUnreadSync } from '@/community/core/communityCore';
import { useCommunityEnabled, useCommunityUnread } from '@/community/core/communityStores';
import {
  Bell,
  ChartLine,
  Ellipsis,
  LayoutGrid,
  type LucideIcon,
  MessageCircle,
  Plus,
  Settings,
  User,
  UsersRound,
} from '@/ui/icons';
import { colors } from '@/ui/theme';
import { CenterAction, FloatingTabBar, TabIcon } from './floatingTabBar';
import { ScreenArrival } from './ScreenArrival';
import { followSupport } from './supportInInbox';
import { accountTabs, type TabName } from './tabRules';

const COUNTS_EVERY_MS = 60_000;

export function TabsLayout() {
  const personal = usePersonal();
  const { waiter } = useBizAccess();
  const community = useCommunityEnabled(({ on }) => on);
  useCommunityConfig();
  useCommunityUnreadSync(community);
  useEffect(() => {
    realtime.onWake = () => refreshCommunityUnread();
    return () => {
      realtime.onWake = null;
    };
  }, []);

  // At the address "/", the router shows a personal account its home tab but keeps the address. Correct it for code
  // that reads the current route.
  const path = usePathname();
  useEffect(() => {
    if (personal && path === '/') router.replace(homePath(personal));
  }, [personal, path]);

  useEffect(followSupport, []);
  const badges = useBadges(personal);
  const icons: Record<TabName, LucideIcon> = {
    index: ChartLine,
    salon: LayoutGrid,
    mesajlar: MessageCircle,
    topluluk: UsersRound,
    islemler: Ellipsis,
    bildirimler: Bell,
    ayarlar: personal ? User : Settings,
  };
  const tabs = accountTabs({ personal, waiter, community });
  const home = tabs[0]!.name;
  const center =
    !personal && waiter ? (
      <CenterAction label="Yeni sipariş: garson modu" onPress={() => router.push(ROUTES.waiter as Href)}>
        <Plus size={24} color="#ffffff" strokeWidth={2.6} />
      </CenterAction>
    ) : undefined;

  return (
    <Tabs
      backBehavior="firstRoute"
      screenOptions={{ headerShown: false, animation: 'fade', sceneStyle: { backgroundColor: colors.bg } }}
      screenLayout={({ route, children }) => (
        <ScreenArrival name={`(tabs)/${route.name}`} back={false}>
          {children}
        </ScreenArrival>
      )}
      tabBar={(props) => <FloatingTabBar {...props} center={center} />}
    >
      {tabs.map(({ name, title, exists, inBar }) => (
        <Tabs.Protected key={name} guard={exists} redirectTo={home}>
          <Tabs.Screen
            name={name}
            options={{
              title,
              tabBarAccessibilityLabel: badges[name] ? `${title}, ${badges[name]} yeni` : title,
              ...(!inBar && { href: null }),
              tabBarIcon: (icon) => <TabIcon {...icon} icon={icons[name]} count={badges[name]} />,
            }}
          />
        </Tabs.Protected>
      ))}
    </Tabs>
  );
}

/** The numbers on the tabs. A count that cannot be fetched stays as it was. */
function useBadges(personal: boolean): Partial<Record<TabName, number>> {
  const chat = useChatCounts(({ total }) => total);
  const communityUnread = useCommunityUnread(({ n }) => n);
  const notifications = useUnreadNotifications({ refetchInterval: COUNTS_EVERY_MS, enabled: !personal });
  const inbox = useInbox({ refetchInterval: COUNTS_EVERY_MS });
  if (personal) return { mesajlar: chat, bildirimler: communityUnread };
  const unread = notifications.data ?? 0;
  return { mesajlar: chat, islemler: (inbox.data?.total ?? 0) + unread, bildirimler: unread };
}
