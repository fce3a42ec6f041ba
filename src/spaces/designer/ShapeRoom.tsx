import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { Brush } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { EmptyState, Header, LoadFailure, Skeleton } from '@/ui/uiKit';
import { BG } from '../core/spaceKit';
import { SK } from '../core/spaceRules';
import { Designer } from './Designer';

/** Where a manager shapes a room: its colours, its format and what is pinned on it. */
export default function ShapeRoom() {
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  // Not the answer that the room's own screen keeps: it may lack what somebody has saved meanwhile.
  const { data, isError, error, refetch } = useQuery({
    queryKey: SK.room(id),
    queryFn: () => getApi().spaces.room(id),
    enabled: id > 0,
    gcTime: 0,
  });

  if (data?.room.can_manage) return <Designer view={data} />;
  return (
    <View style={styles.screen}>
      <Header title="Odayı şekillendir" />
      {data ? (
        <EmptyState
          icon={<Brush size={30} color={colors.textMuted} />}
          title="Yalnızca yöneticiler"
          text="Odayı topluluğun yöneticileri şekillendirir."
        />
      ) : isError ? (
        <LoadFailure title="Oda açılamadı" text={errorMessage(error)} onRetry={() => void refetch()} />
      ) : (
        <View role="status" accessibilityLiveRegion="polite" aria-label="Oda açılıyor" style={styles.loading}>
          <Skeleton width="100%" height={118} radius={18} />
          <Skeleton width="100%" height={60} radius={14} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  loading: { gap: 14, padding: 14 },
});
