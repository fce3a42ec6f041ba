import type { ReactNode, Ref } from 'react';
import { type StyleProp, StyleSheet, TextInput, type TextInputInstance, View, type ViewStyle } from 'react-native';
import { useAccent } from '@/ui/accent';
import { X } from '@/ui/icons';
import { colors, radius } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';

interface SearchBoxProps {
  icon: ReactNode;
  placeholder: string;
  /** For screen readers; the placeholder unless given. */
  label?: string;
  text: string;
  onChange(text: string): void;
  /** Runs with the search key of the keyboard. */
  onSubmit?: () => void;
  autoFocus?: boolean;
  inputRef?: Ref<TextInputInstance>;
  clearLabel?: string;
  style?: StyleProp<ViewStyle>;
}

/** The field in which somebody or something is looked for. */
export function SearchBox({
  icon,
  placeholder,
  label = placeholder,
  text,
  onChange,
  onSubmit,
  autoFocus,
  inputRef,
  clearLabel = 'Aramayı temizle',
  style,
}: SearchBoxProps) {
  const accent = useAccent();
  return (
    <View style={[styles.box, style]}>
      {icon}
      <TextInput
        ref={inputRef}
        value={text}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        autoFocus={autoFocus}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        placeholder={placeholder}
        placeholderTextColor={colors.textSubtle}
        selectionColor={accent}
        aria-label={label}
        style={styles.input}
      />
      {text !== '' && (
        <IconButton label={clearLabel} size={32} onPress={() => onChange('')}>
          <X size={17} color={colors.textMuted} />
        </IconButton>
      )}
    </View>
  );
}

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
