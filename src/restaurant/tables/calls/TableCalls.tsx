import { useState } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { TableCall } from '@/api/records/operations';
import { QueryError } from '@/business/core/biz';
import { useBranches } from '@/business/core/bizHooks';
import { List } from '@/platform/list';
import { useTime } from '@/services/useNow';
import { BellOff, CircleCheck } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { CallRow } from './CallRow';
import { waitingSeconds } from './callRules';
import { useAnswerCall } from './useAnswerCall';
import { useTableCalls } from './useTableCalls';

/** Tables that have called somebody, the longest wait first. */
export function TableCalls() {
  const { data, error, refetch, queryKey, branch, live } = useTableCalls();
  /** Answered on this screen: an older answer of the server must not bring them back. */
  const [answered, setAnswered] = useState<ReadonlySet<number>>(new Set());
  const calls = data?.calls.filter(({ id }) => !answered.has(id)) ?? [];
  const now = useTime(live && calls.length > 0);
  const showBranch = useBranches().data?.can_switch === true && branch === null;
  const pull = usePullToRefresh(() => [refetch()]);
  const { bottom } = useSafeAreaInsets();

  if (!data) {
    return error ? <QueryError error={error} onRetry={() => void refetch()} /> : <ListSkeleton rows={4} avatar={44} />;
  }

  const answering = {
    queryKey,
    branch,
    onHide: (id: number) => setAnswered((ids) => new Set(ids).add(id)),
    onShow: (id: number) => setAnswered((ids) => new Set([...ids].filter((one) => one !== id))),
  };
  return (
    <View style={layout.fill}>
      <List
        data={calls}
        keyExtractor={({ id }) => String(id)}
        // Its own key, too: a row that the list uses for the next call would take its running answer along.
        renderItem={({ item }) => (
          <Call
            key={item.id}
            call={item}
            waiting={waitingSeconds(item, data.fetchedAt, now)}
            showBranch={showBranch}
            answering={answering}
          />
        )}
        ItemSeparatorComponent={Gap}
        refreshControl={<RefreshControl {...pull} />}
        contentContainerStyle={{ paddingHorizontal: space.lg, paddingTop: space.xs, paddingBottom: bottom + space.xxl }}
        ListHeaderComponent={
          <>
            {error && <ErrorBanner inPage text={errorMessage(error)} onRetry={() => void refetch()} />}
            {!data.enabled && (
              <View style={styles.note}>
                <BellOff size={18} color={colors.textMuted} />
                <Text style={[type.small, layout.fill]}>Masadan çağrı bu şubede kapalı.</Text>
              </View>
            )}
          </>
        }
        ListEmptyComponent={
          <EmptyState
            icon={<CircleCheck size={30} color={colors.success} />}
            title="Bekleyen çağrı yok"
            text="Yeni çağrı gelince burada ve bildirimde görünür."
          />
        }
      />
      {/* The next call moves up beneath the finger. */}
      <TapShield key={calls.map(({ id }) => id).join()} />
    </View>
  );
}

interface CallProps {
  call: TableCall;
  waiting: number;
  showBranch: boolean;
  answering: Parameters<typeof useAnswerCall>[1];
}

function Call({ call, answering, ...row }: CallProps) {
  const answer = useAnswerCall(call, answering);
  return <CallRow {...row} call={call} onAck={() => answer('ack')} onClose={() => answer('close')} />;
}

const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  gap: { height: space.md },
  // It has margins of its own.
  note: {
    ...layout.row,
    gap: space.sm,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
});
