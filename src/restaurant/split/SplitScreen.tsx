import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { ModuleGate, QueryError } from '@/business/core/biz';
import { useBizAccess } from '@/business/core/bizHooks';
import { Atmosphere } from '@/ui/atmosphereGlows';
import { layout, radius, space } from '@/ui/theme';
import { Header, Skeleton } from '@/ui/uiKit';
import { tableCode } from '../core/tableCode';
import { useWaiterTable } from '../core/waiterQueries';
import { SplitBody } from './SplitBody';

const GLOWS = [
  { color: '#7c3aed', x: 0, y: 0, r: 0.5, opacity: 0.22 },
  { color: '#0ea5e9', x: 1, y: 1, r: 0.5, opacity: 0.14 },
];

export default function SplitScreen() {
  const code = tableCode(useLocalSearchParams<{ code?: string }>().code);
  const { waiter } = useBizAccess();
  return (
    <View style={layout.screen}>
      <Atmosphere glows={GLOWS} />
      {/* The bill brings a header of its own. */}
      {!waiter && <Header title="Hesabı böl" />}
      <ModuleGate allowed={(access) => access.waiter}>{code !== '' && <Split key={code} code={code} />}</ModuleGate>
    </View>
  );
}

function Split({ code }: { code: string }) {
  const { data, error, refetch } = useWaiterTable(code);
  if (data) return <SplitBody table={data.table} />;
  return (
    <>
      <Header title="Hesabı böl" />
      {error ? (
        <QueryError error={error} onRetry={() => void refetch()} record />
      ) : (
        <View style={styles.blocks}>
          {[56, 120, 260].map((height) => (
            <Skeleton key={height} width="100%" height={height} radius={radius.lg} />
          ))}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  blocks: { gap: space.md, padding: space.md },
});
