import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { Campaign } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { ChevronRight, Info, Megaphone, UserSearch } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, ListSkeleton, PlainButton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { ModuleGate, QueryError } from '../core/biz';
import { useBizAccess, useBranches } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { ROUTES } from '../core/bizRoutes';
import { CampaignCard } from './campaigns/CampaignCard';

/** The offers that till and QR menu apply, to be started and stopped. */
export default function Kampanyalar() {
  return (
    <View style={layout.screen}>
      <Header title="Kampanyalar" />
      <ModuleGate allowed={(access) => access.campaigns}>
        <Campaigns />
      </ModuleGate>
    </View>
  );
}

function Campaigns() {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const { loyaltyLookup } = useBizAccess();
  const tenant = useSession((session) => session.tenantOverride);
  const { data, error, refetch } = useQuery({
    queryKey: bizKeys.campaigns(tenant),
    queryFn: () => getApi().campaigns(),
  });
  const branches = useBranches().data?.branches ?? [];
  const branchNames = new Map(branches.map(({ id, name }) => [id, name]));
  const pull = usePullToRefresh(() => [refetch()]);

  if (!data) {
    if (error) return <QueryError error={error} onRetry={() => void refetch()} />;
    return <ListSkeleton rows={4} avatar={40} />;
  }
  return (
    <List
      data={data.campaigns}
      keyExtractor={keyOf}
      // The list reuses a card for other campaigns: without this key it would take its running change along.
      renderItem={({ item }) => <CampaignCard key={item.id} campaign={item} branchNames={branchNames} />}
      ItemSeparatorComponent={Gap}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingHorizontal: space.lg, paddingBottom: bottom + space.xxl }}
      ListHeaderComponent={
        <View style={styles.head}>
          {error && <ErrorBanner inPage text={errorMessage(error)} onRetry={() => void refetch()} />}
          {data.program.enabled === false && (
            <View style={styles.note}>
              <Info size={18} color={colors.info} />
              <Text style={[type.small, layout.fill]}>Sadakat programı kapalı. Kampanyalar yine de uygulanır.</Text>
            </View>
          )}
          {loyaltyLookup && <LookupLink accent={accent} />}
        </View>
      }
      ListEmptyComponent={
        <EmptyState
          icon={<Megaphone size={30} color={colors.textMuted} />}
          title="Kampanya yok"
          text="Kampanyalar web panelden oluşturulur; burada açıp durdurabilirsiniz."
        />
      }
    />
  );
}

const keyOf = ({ id }: Campaign): string => String(id);
const Gap = () => <View style={styles.gap} />;

const LookupLink = ({ accent }: { accent: string }) => (
  <PlainButton
    aria-label="Müşteri sorgula"
    onPress={() => router.push(ROUTES.customer)}
    style={styles.link}
    fade={0.85}
  >
    <View style={[styles.linkIcon, { backgroundColor: alpha(accent, 0.16) }]}>
      <UserSearch size={20} color={accent} />
    </View>
    <View style={layout.fill}>
      <Text style={type.bodyStrong}>Müşteri sorgula</Text>
      <Text style={type.small}>Telefonla puan, damga ve ödülleri görün</Text>
    </View>
    <ChevronRight size={20} color={colors.textSubtle} />
  </PlainButton>
);

const box = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: space.md,
  padding: space.md,
  borderRadius: radius.lg,
  borderWidth: 1,
  borderColor: colors.border,
  backgroundColor: colors.surface,
} as const;

const styles = StyleSheet.create({
  head: { gap: space.md, paddingTop: space.xs, paddingBottom: space.md },
  gap: { height: space.md },
  note: { ...box, backgroundColor: colors.infoSoft, borderColor: 'transparent' },
  link: box,
  linkIcon: { ...layout.centred, width: 40, height: 40, borderRadius: radius.sm },
});
