import { StyleSheet, Text, View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { CircleCheckBig } from '@/ui/icons';
import { colors, space, type } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import type { ReportTarget } from '../core/reportTarget';
import { canBlock } from './reportRules';
import type { ReportState } from './reportState';

const LEAST_SHOWN = 4;

export function SendingView({ state: { progress, images } }: { state: ReportState }) {
  const accent = useAccent();
  const percent = Math.round(progress * 100);
  return (
    <View style={styles.view}>
      <Wheel size="large" color={accent} />
      <Text style={type.bodyStrong}>{images.length ? `Kanıtlar yükleniyor… %${percent}` : 'Gönderiliyor…'}</Text>
      <View
        role="progressbar"
        aria-label="Gönderim ilerlemesi"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        style={styles.track}
      >
        <View style={[styles.fill, { width: `${Math.max(LEAST_SHOWN, percent)}%`, backgroundColor: accent }]} />
      </View>
    </View>
  );
}

export function DoneView({ state: { result, block }, target }: { state: ReportState; target: ReportTarget }) {
  return (
    <View style={styles.view}>
      <CircleCheckBig size={56} color={colors.success} />
      <Text role="heading" accessibilityLiveRegion="polite" style={[type.heading, styles.centred]}>
        Bildiriminiz alındı — ekibimiz inceleyecek
      </Text>
      {result?.merged && <Text style={[type.small, styles.centred]}>Önceki bildiriminize eklendi.</Text>}
      {block && canBlock(target) && <Text style={[type.small, styles.centred]}>{target.name} engellendi.</Text>}
      <Text style={[type.caption, styles.centred]}>
        Sonuçlandığında size haber veririz. Durumu Ayarlar → Gizlilik ve güvenlik → Bildirimlerim bölümünden
        izleyebilirsiniz.
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  view: { alignItems: 'center', gap: space.md, paddingVertical: space.xxl },
  centred: { textAlign: 'center' },
  track: { alignSelf: 'stretch', height: 6, borderRadius: 3, backgroundColor: colors.surface3, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 3 },
});
