import { StyleSheet, Text, View } from 'react-native';
import { GrabHandle } from '@/ui/GrabHandle';
import { ChevronLeft, X } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { type ReportStep, stepIndex } from './reportState';
import type { useReport } from './useReport';

export type Report = ReturnType<typeof useReport>;

const TITLES: Record<ReportStep, string> = {
  category: 'Sorun nedir?',
  description: 'Ne oldu?',
  evidence: 'Kanıt ekle',
  summary: 'Gözden geçir',
  sending: 'Gönderiliyor',
  done: 'Bildiriminiz alındı',
};
const STEPS = [1, 2, 3, 4];

/** Where in the report the user is. The sheet is dragged by it. */
export function ReportHead({ report, onClose }: { report: Report; onClose: () => void }) {
  const { state, dispatch, legacy, problem } = report;
  const { step, picker } = state;
  const index = problem ? null : stepIndex(step);
  const goesBack = picker || (index !== null && index > 1);
  return (
    <View style={styles.area}>
      <GrabHandle />
      <View style={styles.row}>
        {goesBack && (
          <IconButton
            label={picker ? 'Mesaj seçimini kapat' : 'Önceki adım'}
            onPress={() => dispatch({ type: 'back' })}
          >
            <ChevronLeft size={24} color={colors.text} />
          </IconButton>
        )}
        <View style={[layout.fill, !goesBack && styles.first]}>
          <Text role="heading" style={type.heading}>
            {picker ? 'Mesaj seç' : TITLES[step]}
          </Text>
          {index !== null && !picker && (
            <Text style={type.caption}>
              Adım {index}/4{legacy ? ' · basit bildirim' : ''}
            </Text>
          )}
        </View>
        {step !== 'sending' && (
          <IconButton label="Kapat" onPress={onClose}>
            <X size={22} color={colors.textMuted} />
          </IconButton>
        )}
      </View>
      {index !== null && (
        <View aria-hidden style={styles.bars}>
          {STEPS.map((bar) => (
            <View key={bar} style={[styles.bar, bar <= index && styles.passed]} />
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { paddingTop: 8, paddingBottom: 4 },
  row: { ...layout.row, gap: 4, paddingHorizontal: space.sm, minHeight: 48 },
  first: { paddingLeft: space.sm },
  bars: { flexDirection: 'row', gap: 4, paddingHorizontal: space.lg, paddingTop: space.sm },
  bar: { flex: 1, height: 3, borderRadius: 2, backgroundColor: colors.surface3 },
  passed: { backgroundColor: colors.danger },
});
