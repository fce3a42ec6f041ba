import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { BranchButton, ModuleGate } from '@/business/core/biz';
import { Atmosphere } from '@/ui/atmosphereGlows';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { waiterTablesKey } from '../core/waiterKeys';
import { Tables } from './home/Tables';

const GLOWS = [{ color: '#10b981', x: 0.85, y: 0, r: 0.55, opacity: 0.14 }];

/** Where a waiter starts: the room, and who needs somebody. */
export default function WaiterHome() {
  return (
    <View style={layout.screen}>
      <Atmosphere glows={GLOWS} />
      <Header title="Garson modu" subtitle="Masaya dokunun, sipariş alın" action={<TablesBranch />} />
      <ModuleGate allowed={(access) => access.waiter}>
        <Tables />
      </ModuleGate>
    </View>
  );
}

/** Names the branch whose tables are shown, also where the server has chosen it. */
function TablesBranch() {
  const { tenant, branch } = useWaiterPlace();
  // Read by the tables themselves.
  const { data } = useQuery({
    queryKey: waiterTablesKey(tenant, branch),
    queryFn: () => getApi().waiterTables(branch),
    enabled: false,
  });
  return <BranchButton allowAll={false} shown={data?.branch} />;
}
