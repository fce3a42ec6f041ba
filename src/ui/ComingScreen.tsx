import type { ReactNode } from 'react';
import { View } from 'react-native';
import { colors } from './theme';
import { EmptyState, Header } from './uiKit';

interface ComingScreenProps {
  title: string;
  back?: boolean;
  /** Wraps the note, for example in an access check. */
  gate?: (note: ReactNode) => ReactNode;
}

/** A placeholder for a screen that is not built yet. */
export function ComingScreen({ title, back = true, gate = (note) => note }: ComingScreenProps) {
  return (
    <View style={{ flex: 1, backgroundColor: colors.bg }}>
      <Header title={title} back={back} />
      {gate(<EmptyState title={title} text="Bu ekran hazırlanıyor." />)}
    </View>
  );
}
