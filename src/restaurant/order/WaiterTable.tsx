import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { ModuleGate } from '@/business/core/biz';
import { useBizAccess } from '@/business/core/bizHooks';
import { Atmosphere } from '@/ui/atmosphereGlows';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { tableCode } from '../core/tableCode';
import { TableScreen } from './TableScreen';

const GLOWS = [{ color: '#7c3aed', x: 0.5, y: 0.02 }];

export default function WaiterTable() {
  const code = tableCode(useLocalSearchParams<{ code?: string }>().code);
  const { waiter } = useBizAccess();
  return (
    <View style={layout.screen}>
      {/* The table brings a header of its own. */}
      {waiter ? <Atmosphere glows={GLOWS} /> : <Header title="Masa" />}
      <ModuleGate allowed={(access) => access.waiter}>
        {code !== '' && <TableScreen key={code} code={code} />}
      </ModuleGate>
    </View>
  );
}
