import { View } from 'react-native';
import { colors } from '@/ui/theme';
import { EmptyState, Header } from '@/ui/uiKit';
import { ModuleGate } from './biz';
import type { BizAccess } from './bizAccessRules';

interface ComingScreenProps {
  title: string;
  back?: boolean;
  /** What opens a business screen: who may not see it learns that already now. */
  access?: keyof BizAccess;
}

/** Holds the place of a screen that is being built. */
export function ComingScreen({ title, back = true, access }: ComingScreenProps) {
  const note = <EmptyState title={title} text="Bu ekran hazırlanıyor." />;
  return (
    <View style={{ flex: 1, backgroundColor: colors.bg }}>
      <Header title={title} back={back} />
      {access ? <ModuleGate allowed={(flags) => flags[access]}>{note}</ModuleGate> : note}
    </View>
  );
}
