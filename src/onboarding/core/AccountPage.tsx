import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { layout, space } from '@/ui/theme';
import { Header, type HeaderProps } from '@/ui/uiKit';

/** A header and a scrolling form, in the look of the signed-in app. */
export function AccountPage({ children, ...header }: HeaderProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={layout.screen}>
      <Header {...header} />
      <KeyboardScroll contentContainerStyle={[styles.form, { paddingBottom: bottom + 28 }]}>{children}</KeyboardScroll>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { width: '100%', maxWidth: 520, alignSelf: 'center', paddingHorizontal: space.lg, paddingTop: 12, gap: 16 },
});
