/*
 * Draws the top of the search screen: a back button and the text box, below the phone's status
 * area. The text belongs to the parent; the bar itself only holds a reference to the input, to
 * focus it shortly after it appears.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { safeBack } from '@/services/backNavigation';
import { ChevronLeft } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { IconButton, SearchBox } from '@/ui/uiKit';

/** After the screen's animation: a keyboard that opens during it makes it stutter. */
const FOCUS_AFTER_MS = 120;

interface SearchBarProps {
  text: string;
  onChange(text: string): void;
}

export function SearchBar({ text, onChange }: SearchBarProps) {
  const { top } = useSafeAreaInsets();
  const input = useRef<TextInputInstance>(null);
  // Runs once, on mounting. If the screen is left within those 120 ms, the cleanup cancels the
  // timer, so no focus is attempted afterwards.
  useEffect(() => {
    const timer = setTimeout(() => input.current?.focus(), FOCUS_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={[styles.bar, { paddingTop: top + 8 }]}>
      <IconButton label="Geri" onPress={safeBack}>
        <ChevronLeft size={26} color={colors.text} />
      </IconButton>
      <SearchBox
        inputRef={input}
        placeholder="Mesajlarda ara"
        clearLabel="Temizle"
        text={text}
        onChange={onChange}
        style={styles.box}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { ...layout.row, gap: 4, paddingLeft: 8, paddingRight: 16 },
  box: { flex: 1, marginHorizontal: 0 },
});
