import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { GrowingInput } from '@/ui/kit/GrowingInput';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { FieldError, type StepProps } from './parts';
import { descriptionProblem, longestDescription } from './reportState';

/** So many characters too many can be typed, for the counter to show them. */
const TYPED_BEYOND = 200;

export function DescriptionStep({ state, dispatch }: StepProps) {
  const { description, limits, error } = state;
  const { descMin, legacy } = limits;
  const descMax = longestDescription(state);
  const large = useLargeLetters();
  const [wasLeft, setLeft] = useState(false);
  const { length } = description.trim();
  const problem = error?.fields.description ?? (wasLeft ? descriptionProblem(state) : null);
  const isOutside = length > descMax || (!legacy && length > 0 && length < descMin);
  const intro = (
    <Text style={type.small}>
      {legacy
        ? 'İsterseniz kısaca anlatın (isteğe bağlı).'
        : 'Ne olduğunu, ne zaman olduğunu ve sizi nasıl etkilediğini anlatın. Ne kadar ayrıntı verirseniz ekibimiz o kadar hızlı inceler.'}
    </Text>
  );
  return (
    <View style={styles.step}>
      {!large && intro}
      <GrowingInput
        autoFocus
        aria-label="Açıklama"
        accessibilityHint={legacy ? `En fazla ${descMax} karakter` : `${descMin} ile ${descMax} karakter arası`}
        placeholder="Ör. Kendini banka çalışanı olarak tanıttı ve hesabımdaki kodu istedi…"
        placeholderTextColor={colors.textSubtle}
        maxLength={descMax + TYPED_BEYOND}
        value={description}
        onChangeText={(value) => dispatch({ type: 'description', value })}
        onBlur={() => setLeft(true)}
        style={[styles.input, problem ? styles.wrong : null]}
      />
      <View style={styles.foot}>
        <View style={layout.fill}>
          <FieldError text={problem} />
          {!problem && !legacy && length < descMin && <Text style={type.caption}>En az {descMin} karakter</Text>}
        </View>
        <Text
          aria-label={`${length} karakter, en fazla ${descMax}`}
          style={[type.caption, isOutside && { color: colors.dangerText }]}
        >
          {length}/{descMax}
        </Text>
      </View>
      {/* Large letters and the keyboard would leave the field no room beneath it. */}
      {large && intro}
    </View>
  );
}

const styles = StyleSheet.create({
  step: { gap: space.md },
  input: {
    ...type.body,
    minHeight: 130,
    maxHeight: 280,
    padding: 14,
    textAlignVertical: 'top',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.bgElevated,
  },
  wrong: { borderColor: colors.danger },
  foot: { flexDirection: 'row', gap: space.md },
});
