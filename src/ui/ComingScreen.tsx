import type { ReactNode } from 'react';
import { View } from 'react-native';
import { colors } from './theme';
import { EmptyState, Header } from './uiKit';

interface ComingScreenProps {
  title: string;
  back?: boolean;
  /** Puts something between the title and the note: who may not see the screen learns that already now. */
  gate?: (note: ReactNode) => ReactNode;
}

/** Holds the place of a screen that is being built. */
export function ComingScreen({ title, back = true, gate = (note) => note }: ComingScreenProps) {
  return (
    <View style={{ flex: 1, backgroundColor: colors.bg }}>
      <Header title={title} back={back} />
      {gate(<EmptyState title={title} text="Bu ekran hazırlanıyor." />)}
    </View>
  );
}
