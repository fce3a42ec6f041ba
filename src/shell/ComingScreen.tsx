import { View } from 'react-native';
import { colors } from '@/ui/theme';
import { EmptyState, Header } from '@/ui/uiKit';

/** Holds the place of a screen that is being built. */
export function ComingScreen({ title, back = true }: { title: string; back?: boolean }) {
  return (
    <View style={{ flex: 1, backgroundColor: colors.bg }}>
      <Header title={title} back={back} />
      <EmptyState title={title} text="Bu ekran hazırlanıyor." />
    </View>
  );
}
