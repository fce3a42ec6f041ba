import { StyleSheet, View } from 'react-native';
import { BranchButton, ModuleGate } from '@/business/core/biz';
import { Atmosphere } from '@/ui/atmosphereGlows';
import { colors } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { Tables } from './home/Tables';

const GLOWS = [{ color: '#10b981', x: 0.85, y: 0, r: 0.55, opacity: 0.14 }];

/** Where a waiter starts: the room, and who needs somebody. */
export default function WaiterHome() {
  return (
    <View style={styles.screen}>
      <Atmosphere glows={GLOWS} />
      <Header title="Garson modu" subtitle="Masaya dokunun, sipariş alın" action={<BranchButton allowAll={false} />} />
      <ModuleGate allowed={(access) => access.waiter}>
        <Tables />
      </ModuleGate>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
