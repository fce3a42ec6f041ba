/*
 * Shows how far the sending of a post has come, with a button to cancel it. The caller owns the
 * progress, a fraction of 1, and the cancelling.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { ALL_SENT } from './useSendPost';

/** Percent; less could not be seen. */
const BAR_MIN = 3;

/**
 * From `ALL_SENT` on the percentage gives way to "Hazırlanıyor…", although the bar stays.
 */
export function UploadProgress({ progress, onCancel }: { progress: number; onCancel: () => void }) {
  const accent = useAccent();
  // A progress of 0.426 becomes 43. At 0.01 the text and the screen reader get 1, while the bar is
  // drawn 3 percent wide.
  const percent = Math.round(progress * 100);
  return (
    <View accessibilityLiveRegion="polite" style={styles.box}>
      <View style={styles.line}>
        <Wheel color={accent} />
        <Text style={[type.body, styles.text]}>
          {progress < ALL_SENT ? `Yükleniyor… %${percent}` : 'Hazırlanıyor…'}
        </Text>
        <Button title="İptal" variant="ghost" size="md" onPress={onCancel} />
      </View>
      <View
        role="progressbar"
        aria-label="Yükleme"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        style={styles.bar}
      >
        <View style={[styles.fill, { width: `${Math.max(BAR_MIN, percent)}%`, backgroundColor: accent }]} />
      </View>
    </View>
  );
}

/**
 * `overflow: 'hidden'` keeps the fill within the rounded ends of the bar.
 */
const styles = StyleSheet.create({
  box: { gap: 6, padding: space.md, borderRadius: radius.md, backgroundColor: colors.surface2 },
  line: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  text: { flex: 1, minWidth: 110 },
  bar: { height: 6, borderRadius: 3, backgroundColor: colors.surface3, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 3 },
});
