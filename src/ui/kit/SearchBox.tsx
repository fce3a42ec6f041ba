import type { ReactNode, Ref } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextInputInstance,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { Search, X } from '../icons';
import { colors, layout, radius } from '../theme';
import { Wheel } from '../Wheel';
import { IconButton } from './IconButton';
import { PlainInput } from './PlainInput';

export interface SearchBoxProps {
  text: string;
  onChange(text: string): void;
  placeholder?: string;
  /** For screen readers; the placeholder unless given. */
  label?: string;
  /** A magnifying glass unless given. */
  icon?: ReactNode;
  /** Runs with the search key of the keyboard. */
  onSubmit?: () => void;
  autoFocus?: boolean;
  maxLength?: number;
  keyboardType?: TextInputProps['keyboardType'];
  /** An answer is on its way while an older one is shown. */
  busy?: boolean;
  inputRef?: Ref<TextInputInstance>;
  clearLabel?: string;
  style?: StyleProp<ViewStyle>;
}

/** The field in which somebody or something is looked for. */
export function SearchBox({
  text,
  onChange,
  placeholder,
  label = placeholder,
  icon = <Search size={18} color={colors.textSubtle} />,
  onSubmit,
  autoFocus,
  maxLength,
  keyboardType,
  busy = false,
  inputRef,
  clearLabel = 'Aramayı temizle',
  style,
}: SearchBoxProps) {
  return (
    <View style={[styles.box, style]}>
      {icon}
      <PlainInput
        ref={inputRef}
        value={text}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        autoFocus={autoFocus}
        maxLength={maxLength}
        keyboardType={keyboardType}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        placeholder={placeholder}
        placeholderTextColor={colors.textSubtle}
        aria-label={label}
        style={styles.input}
      />
      {busy && <Wheel size="small" color={colors.textSubtle} />}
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
    ...layout.row,
    gap: 10,
    minHeight: 46,
    marginHorizontal: 16,
    paddingLeft: 13,
    paddingRight: 6,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  input: { paddingVertical: 10, fontSize: 15.5 },
});
