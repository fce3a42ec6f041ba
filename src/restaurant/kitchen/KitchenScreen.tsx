import { View } from 'react-native';
import { ModuleGate } from '@/business/core/biz';
import { useBizAccess } from '@/business/core/bizHooks';
import { Atmosphere, GLOWS } from '@/ui/atmosphereGlows';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { Board } from './Board';

/** What the kitchen has to make, read from across the room. */
export default function KitchenScreen() {
  const { kitchen } = useBizAccess();
  return (
    <View style={layout.screen}>
      <Atmosphere glows={GLOWS.warm} />
      {/* The board brings a bar of its own. */}
      {!kitchen && <Header title="Mutfak" />}
      <ModuleGate allowed={(access) => access.kitchen}>
        <Board />
      </ModuleGate>
    </View>
  );
}
