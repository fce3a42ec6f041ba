import { View } from 'react-native';
import { ModuleGate } from '@/business/core/biz';
import { Atmosphere } from '@/ui/atmosphereGlows';
import { layout } from '@/ui/theme';
import { SalonView } from './salon/SalonView';

const GLOWS = [{ color: '#10b981', x: 0.85, y: 0, r: 0.55, opacity: 0.1 }];

export default function SalonTab() {
  return (
    <View style={layout.screen}>
      <Atmosphere glows={GLOWS} />
      <ModuleGate allowed={(access) => access.waiter}>
        <SalonView />
      </ModuleGate>
    </View>
  );
}
