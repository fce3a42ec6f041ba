/*
 * Draws a search field whose text belongs to the caller. Each keystroke goes out through onChange
 * and shows up once the caller passes it back as text. The clear button takes the same path with
 * an empty string, so there is no second way to reset the field.
 */
import type { ReactNode } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { X } from '@/ui/icons';
import { colors, radius } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';

interface SearchBoxProps {
  icon: ReactNode;
  /**
   * Doubles as the accessible name of the field, so it has to make sense when read out alone.
   */
  placeholder: string;
  text: string;
  onChange(text: string): void;
  autoFocus?: boolean;
}

/** The field in which people are looked for. */
export function SearchBox({ icon, placeholder, text, onChange, autoFocus }: SearchBoxProps) {
  const accent = useAccent();
  return (
    <View style={styles.box}>
      {icon}
      <TextInput
        value={text}
        onChangeText={onChange}
        autoFocus={autoFocus}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        placeholder={placeholder}
        placeholderTextColor={colors.textSubtle}
        selectionColor={accent}
        aria-label={placeholder}
        style={styles.input}
      />
      {text !== '' && (
        <IconButton label="Aramayı temizle" size={32} onPress={() => onChange('')}>
          <X size={17} color={colors.textMuted} />
        </IconButton>
      )}
    </View>
  );
}

/**
 * In a browser, minWidth 0 lets the input shrink below its natural width, which leaves room for
 * the clear button.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    marginHorizontal: 16,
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
