/*
 * Turns the id of the route into one fetched material request and shows it as a scrolling page
 * with action buttons beneath. The page component reads the access rights, runs the query and
 * chooses between the views for an invalid id, a loaded request, an error and loading. Loaded then
 * owns the state of the action sheet: a button in ActionBar picks an action, and the sheet opens
 * for it. The sheet, the comment composer, pulling down and the error banner share the query's
 * refetch as their way to renew the request.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { MaterialRequest, RequestAction } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { KeyboardRoom } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { ClipboardList } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner, FootBar, Header, Skeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { Card, ModuleGate, QueryError } from '../core/biz';
import { useBizAccess, useMarkPushNotificationRead } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { ActionSheet } from './detail/ActionSheet';
import { CommentComposer } from './detail/CommentComposer';
import { Items } from './detail/Items';
import { Steps } from './detail/Steps';
import { SummaryCard } from './detail/SummaryCard';
import { TimelineRow } from './detail/TimelineRow';
import { ACTION_ORDER, ACTIONS } from './requestModel';

/**
 * For 15 seconds React Query takes a cached request as fresh, so coming back to the screen within
 * that time does not fetch by itself. An explicit refetch ignores this limit.
 */
const STALE_MS = 15_000;

/** One request: where it stands, what was asked for, and what everybody did and said about it. */
export default function TalepDetay() {
  const { id: text = '' } = useLocalSearchParams<{ id: string }>();
  useMarkPushNotificationRead();
  // Digits alone count as an id: "42" becomes 42, while "abc", "-3", "1.5" and a missing parameter
  // become 0. Zero means invalid below: it keeps the query disabled and selects the empty state.
  const id = /^\d+$/.test(text) ? Number(text) : 0;
  const { v11, needsTenant, materialRequests } = useBizAccess();
  // Part of the query key, so that a request cached under one tenant is not shown after switching
  // to another, even where the ids are equal.
  const tenant = useSession((session) => session.tenantOverride);
  const { data, error, refetch } = useQuery({
    queryKey: bizKeys.materialRequest(id, tenant),
    queryFn: () => getApi().materialRequest(id),
    staleTime: STALE_MS,
    enabled: id > 0 && v11 && !needsTenant && materialRequests,
  });

  // The order of the cases matters. Data is tested before the error, so a failed refresh leaves
  // the loaded request on screen with a banner above it; the full error view appears only when
  // there is nothing to show.
  return (
    <View style={layout.screen}>
      <Header
        title={data?.number ?? 'Malzeme talebi'}
        subtitle={data && `${data.branch.name} · ${data.status_label}`}
      />
      <ModuleGate allowed={(access) => access.materialRequests}>
        {id === 0 ? (
          <EmptyState
            icon={<ClipboardList size={30} color={colors.textMuted} />}
            title="Kayıt bulunamadı"
            text="Talep numarası geçersiz."
          />
        ) : data ? (
          <Loaded request={data} error={error} reload={refetch} />
        ) : error ? (
          <QueryError record error={error} onRetry={() => void refetch()} />
        ) : (
          <DetailSkeleton />
        )}
      </ModuleGate>
    </View>
  );
}

interface LoadedProps {
  request: MaterialRequest;
  /**
   * May be set although a request is present, namely when a later fetch failed and the earlier
   * data is still held.
   */
  error: unknown;
  reload: () => Promise<unknown>;
}

function Loaded({ request, error, reload }: LoadedProps) {
  const pull = usePullToRefresh(() => [reload()]);
  // Closing changes only "visible", so the action stays and the sheet keeps its texts while it
  // goes away. "opening" is the key of the sheet: each pick raises it, say from 1 to 2, which
  // mounts a new sheet with fresh input even when the same action is picked twice.
  const [sheet, setSheet] = useState({ action: ACTION_ORDER[0]!, visible: false, opening: 0 });
  const { items, timeline, can } = request;
  // Filtering the fixed order, rather than listing the members of "can", keeps the buttons in the
  // same sequence for every request.
  const actions = ACTION_ORDER.filter((action) => can[action]);

  // Exactly one FootBar is drawn: an empty one at the end of the scrolled content when no action
  // is allowed, otherwise the one with buttons below the scroll area. The sheet stands outside
  // KeyboardRoom, as a sibling.
  return (
    <>
      <KeyboardRoom>
        <PanelScroll refreshControl={<RefreshControl {...pull} />} contentContainerStyle={[styles.content, styles.end]}>
          {error ? <ErrorBanner inPage text={errorMessage(error)} onRetry={() => void reload()} /> : null}
          <SummaryCard request={request} />
          <Card title="Durum">
            <Steps request={request} />
          </Card>
          <Card title={`Kalemler (${items.length})`}>
            <Items items={items} />
          </Card>
          <Card title="Geçmiş">
            <View>
              {timeline.map((event, index) => (
                <TimelineRow key={event.id} event={event} last={index === timeline.length - 1} />
              ))}
              {timeline.length === 0 && <Text style={type.small}>Henüz kayıt yok.</Text>}
            </View>
            {can.comment && <CommentComposer request={request} reload={reload} />}
          </Card>
          {actions.length === 0 && <FootBar room={0} />}
        </PanelScroll>
        {actions.length > 0 && (
          <ActionBar
            actions={actions}
            onPick={(action) => setSheet(({ opening }) => ({ action, visible: true, opening: opening + 1 }))}
          />
        )}
      </KeyboardRoom>
      <ActionSheet
        key={sheet.opening}
        visible={sheet.visible}
        request={request}
        action={sheet.action}
        reload={reload}
        onClose={() => setSheet((now) => ({ ...now, visible: false }))}
      />
    </>
  );
}

interface ActionBarProps {
  actions: RequestAction[];
  onPick: (action: RequestAction) => void;
}

/**
 * Dangerous actions get the quieter button here; the sheet that opens next gives its confirm
 * button the danger look.
 */
const ActionBar = ({ actions, onPick }: ActionBarProps) => (
  <FootBar room={space.md} style={styles.bar}>
    {actions.map((action) => (
      <Button
        key={action}
        title={ACTIONS[action].label}
        size="md"
        variant={ACTIONS[action].danger ? 'secondary' : 'primary'}
        onPress={() => onPick(action)}
        style={styles.action}
      />
    ))}
  </FootBar>
);

/**
 * The remainders vary the bar widths while keeping them the same on each render. In the second
 * card the rows 0 to 3 give 34, 47, 40 and 53 percent.
 */
const DetailSkeleton = () => (
  <View style={styles.content}>
    <Card>
      <View style={styles.skeletonRow}>
        <Skeleton width={90} height={20} />
        <Skeleton width={100} height={22} radius={11} />
      </View>
      {[70, 50, 60].map((width) => (
        <Skeleton key={width} width={`${width}%`} height={13} />
      ))}
    </Card>
    <Card>
      {[0, 1, 2, 3].map((row) => (
        <View key={row} style={styles.skeletonStep}>
          <Skeleton width={20} height={20} radius={10} />
          <Skeleton width={`${34 + ((row * 13) % 20)}%`} height={14} />
        </View>
      ))}
    </Card>
    <Card>
      {[0, 1, 2].map((row) => (
        <View key={row} style={styles.skeletonTexts}>
          <Skeleton width={`${44 + ((row * 17) % 24)}%`} height={14} />
          <Skeleton width={`${30 + ((row * 11) % 20)}%`} height={11} />
        </View>
      ))}
    </Card>
  </View>
);

/**
 * A minimum width of 31% lets at most three action buttons share a line, as four would need 124%.
 * Growing then fills what is left, so a single button takes the full width.
 */
const styles = StyleSheet.create({
  content: { gap: space.md, paddingHorizontal: space.lg },
  end: { paddingBottom: space.xxl },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.sm,
    paddingTop: space.md,
    paddingHorizontal: space.lg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
    backgroundColor: colors.bg,
  },
  action: { flexGrow: 1, minWidth: '31%' },
  skeletonRow: { flexDirection: 'row', justifyContent: 'space-between' },
  skeletonStep: { ...layout.row, gap: space.md },
  skeletonTexts: { gap: 8 },
});
