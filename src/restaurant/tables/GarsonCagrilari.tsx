import { View } from 'react-native';
import { BranchButton, ModuleGate } from '@/business/core/biz';
import { useMarkPushNotificationRead } from '@/business/core/bizHooks';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { TableCalls } from './calls/TableCalls';

/** Guests who have called somebody to their table. */
export default function GarsonCagrilari() {
  useMarkPushNotificationRead();
  return (
    <View style={layout.screen}>
      <Header title="Garson çağrıları" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.tableCalls}>
        <TableCalls />
      </ModuleGate>
    </View>
  );
}
