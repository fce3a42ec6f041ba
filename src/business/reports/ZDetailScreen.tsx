/*
 * Shows one Z report by the id in the route and lets it be shared as text. The id is checked
 * first, then the query runs if access allows, and its answer is turned into a model that feeds
 * the title, the subtitle, the body and the shared text. A bad id, a failed request and a pending
 * one each have their own view.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { shareText as share } from '@/services/shareText';
import { toast } from '@/services/toastStore';
import { FileText, Share2 } from '@/ui/icons';
import { colors, layout, space } from '@/ui/theme';
import { EmptyState, Header, haptic, IconButton, Skeleton } from '@/ui/uiKit';
import { Card, ModuleGate, QueryError } from '../core/biz';
import { useBizAccess } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { ZBody } from './z/ZBody';
import { buildModel, type ZReportModel } from './z/zReportModel';
import { shareText } from './z/zShareText';

/** A closing does not change any more. */
const STALE_MS = 30 * 60_000;

/** One end-of-day closing of a till. */
export default function ZDetailScreen() {
  const { id: text = '' } = useLocalSearchParams<{ id: string }>();
  // Digits alone are accepted: '42' gives 42, while '', '-3' and '4a' give 0. Zero stands for an
  // invalid address: it keeps the query off and shows the empty state.
  const id = /^\d+$/.test(text) ? Number(text) : 0;
  const { v11, needsTenant, reports } = useBizAccess();
  const tenant = useSession((session) => session.tenantOverride);
  // The tenant is in the key although the request takes just the id, so a cached report is not
  // reused after a change of tenant. All four conditions must hold before anything is sent.
  const { data, error, refetch } = useQuery({
    queryKey: bizKeys.zReport(id, tenant),
    queryFn: () => getApi().zReport(id),
    staleTime: STALE_MS,
    enabled: id > 0 && v11 && !needsTenant && reports,
  });
  // Stays undefined until data arrives; the share button is disabled for as long.
  const model = data && buildModel(data);
  const title = titleOf(model);

  const send = async () => {
    if (!model) return;
    haptic.light();
    // Building the text lies inside the try too, so a failure there raises the same toast as a
    // failed share.
    try {
      await share(shareText(model), title);
    } catch {
      toast.error('Paylaşılamadı');
    }
  };

  return (
    <View style={layout.screen}>
      <Header
        title={title}
        subtitle={model?.branch}
        right={
          <IconButton label="Raporu paylaş" disabled={!model} onPress={() => void send()}>
            <Share2 size={22} color={colors.text} />
          </IconButton>
        }
      />
      <ModuleGate allowed={(access) => access.reports}>
        {id === 0 ? (
          <EmptyState
            icon={<FileText size={30} color={colors.textMuted} />}
            title="Kayıt bulunamadı"
            text="Z raporu adresi geçersiz."
          />
        ) : model ? (
          <ZBody model={model} />
        ) : error ? (
          <QueryError record error={error} onRetry={() => void refetch()} />
        ) : (
          <DetailSkeleton />
        )}
      </ModuleGate>
    </View>
  );
}

/**
 * Compared with undefined, not tested for truth, so a number 0 would read "Z 0". The general title
 * also serves while the report loads.
 */
const titleOf = (model: ZReportModel | undefined): string => (model?.zNo === undefined ? 'Z raporu' : `Z ${model.zNo}`);

/**
 * Three cards of four rows each, the first with two extra bars for a caption and a large figure.
 */
const DetailSkeleton = () => (
  <View style={styles.cards}>
    {[0, 1, 2].map((card) => (
      <Card key={card}>
        {card === 0 && (
          <>
            <Skeleton width={80} height={12} />
            <Skeleton width={130} height={34} />
          </>
        )}
        {[0, 1, 2, 3].map((row) => (
          <View key={row} style={styles.row}>
            <Skeleton width="35%" height={13} />
            <Skeleton width="25%" height={13} />
          </View>
        ))}
      </Card>
    ))}
  </View>
);

/**
 * The placeholder cards do not scroll; what is too tall for the screen is cut off by overflow.
 */
const styles = StyleSheet.create({
  cards: { flex: 1, gap: space.md, padding: space.lg, overflow: 'hidden' },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
});
