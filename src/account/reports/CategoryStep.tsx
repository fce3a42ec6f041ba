import { StyleSheet, Text, View } from 'react-native';
import type { ReportCategory } from '@/api/records/people';
import { useAccent } from '@/ui/accent';
import { alpha, colors, space, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { ImpersonatingField } from './ImpersonatingField';
import { CheckMark, FieldError, FramedRow, type StepProps } from './parts';
import { IMPERSONATION } from './reportRules';

const CHILD_SAFETY = 'cocuk_guvenligi';

export function CategoryStep({ state, dispatch, categories }: StepProps & { categories: ReportCategory[] }) {
  const accent = useAccent();
  return (
    <View role="radiogroup" aria-label="Sorun nedir?" style={styles.list}>
      {categories.map(({ code, label, hint }) => {
        const isChosen = state.category === code;
        return (
          <View key={code} style={styles.choice}>
            <FramedRow
              role="radio"
              aria-checked={isChosen}
              aria-label={label}
              accessibilityHint={hint}
              onPress={() => {
                haptic.select();
                dispatch({ type: 'category', category: code });
              }}
              style={isChosen && { borderColor: accent, backgroundColor: alpha(accent, 0.12) }}
            >
              <View style={styles.texts}>
                <Text style={[type.bodyStrong, isChosen && code === CHILD_SAFETY && { color: colors.warning }]}>
                  {label}
                </Text>
                {hint ? <Text style={type.caption}>{hint}</Text> : null}
              </View>
              <CheckMark on={isChosen} color={accent} round />
            </FramedRow>
            {isChosen && code === IMPERSONATION && <ImpersonatingField state={state} dispatch={dispatch} />}
          </View>
        );
      })}
      <FieldError text={state.error?.fields.category} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  choice: { gap: space.sm },
  texts: { flex: 1, gap: 2 },
});
