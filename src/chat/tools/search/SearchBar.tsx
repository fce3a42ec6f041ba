/*
 * Draws the top bar of a message search: a back button and a field whose text the caller holds.
 * Typing and clearing both go through onChange. The field is focused by a timer after mounting
 * instead of by autoFocus, and the timer is dropped if the bar goes away first.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, TextInput, type TextInputInstance, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { safeBack } from '@/shell/backNavigation';
import { ChevronLeft, Search, X } from '@/ui/icons';
import { colors, radius } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';

/** The screen comes in first; a keyboard that rises meanwhile makes it stutter. */
const FOCUS_AFTER_MS = 120;

interface SearchBarProps {
  text: string;
  /**
   * Has to store the value and pass it back as text, or the field does not keep what was typed.
   */
  onChange(text: string): void;
  accent: string;
}

export function SearchBar({ text, onChange, accent }: SearchBarProps) {
  const { top } = useSafeAreaInsets();
  const input = useRef<TextInputInstance>(null);
  // The empty dependency list makes this a matter of mounting only: later keystrokes re-render the
  // bar without asking for focus again.
  useEffect(() => {
    const timer = setTimeout(() => input.current?.focus(), FOCUS_AFTER_MS);
    // Leaving within the 120 ms cancels the focus, so no timer outlives the bar.
    return () => clearTimeout(timer);
  }, []);
  // The bar pads itself below the status bar: an inset of 47 gives a top padding of 55.
  return (
    <View style={[styles.bar, { paddingTop: top + 8 }]}>
      <IconButton label="Geri" onPress={safeBack}>
        <ChevronLeft size={26} color={colors.text} />
      </IconButton>
      <View style={styles.box}>
        <Search size={18} color={colors.textSubtle} />
        <TextInput
          ref={input}
          value={text}
          onChangeText={onChange}
          placeholder="Mesajlarda ara"
          placeholderTextColor={colors.textSubtle}
          aria-label="Mesajlarda ara"
          returnKeyType="search"
          autoCapitalize="none"
          selectionColor={accent}
          style={styles.input}
        />
        {text !== '' && (
          <IconButton label="Temizle" size={32} onPress={() => onChange('')}>
            <X size={17} color={colors.textMuted} />
          </IconButton>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 8, paddingRight: 16 },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    paddingLeft: 13,
    paddingRight: 6,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  input: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 10,
    color: colors.text,
    fontSize: 15.5,
    // A browser would draw a ring around the field.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
