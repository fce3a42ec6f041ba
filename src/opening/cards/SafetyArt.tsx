/*
 * Draws the picture of the security card: a round shield in the middle, a stacked notice above it
 * and two chips below. It uses the same 320-wide square and the same layers as OpsArt, so its
 * pieces float, lag and fade with the pager. The shield lags least and the lowest chip most.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { BellRing, Lock, ShieldCheck, Smartphone } from '@/ui/icons';
import { alpha, colors, gradients, layout } from '@/ui/theme';
import { Layer, type OnPage } from './moving';
import { BizCard, Card, Chip, INTRO_TONES } from './pieces';

/** A shield among notices and signs of a safe account. */
export function SafetyArt(page: OnPage) {
  // The shield's centre lies at 92 + 136 / 2 = 160, the middle of the square. The empty card comes
  // before the notice so that it is painted beneath it; set in by 12 on both sides and reaching
  // down to 72, it looks like a second notice waiting.
  return (
    <>
      <Layer {...page} speed={0.08} float={4} place={{ left: 92, top: 96, width: 136, height: 136 }}>
        <View style={styles.halo}>
          <LinearGradient colors={gradients.brand} end={{ x: 1, y: 1 }} style={styles.disc}>
            <ShieldCheck size={46} strokeWidth={2.2} color={colors.white} />
          </LinearGradient>
        </View>
      </Layer>
      <Layer {...page} speed={0.3} float={5} phase={1.6} place={{ left: 0, top: 0, width: 256 }}>
        <Card style={styles.behind} />
        <Card>
          <BizCard icon={BellRing} tone="brand" title="Yeni malzeme talebi" sub="Kadıköy şubesi · şimdi" />
        </Card>
      </Layer>
      <Layer {...page} speed={0.44} float={5} phase={2.8} place={{ left: 0, top: 248 }}>
        <Chip icon={<Lock size={13} color={INTRO_TONES.success.ink} />} text="İki adımlı doğrulama açık" />
      </Layer>
      <Layer {...page} speed={0.56} float={6} phase={4.1} place={{ right: 0, top: 290 }}>
        <Chip icon={<Smartphone size={13} color={INTRO_TONES.info.ink} />} text="Bu cihaz · oturum etkin" />
      </Layer>
    </>
  );
}

/**
 * The radii are half the sides, 68 of 136 and 48 of 96, which makes both shapes circles; a new
 * size needs a new radius. The halo takes its size from its layer.
 */
const styles = StyleSheet.create({
  halo: {
    ...layout.centred,
    flex: 1,
    borderRadius: 68,
    borderWidth: 1,
    borderColor: alpha(colors.brand, 0.45),
    backgroundColor: alpha(colors.brand, 0.1),
  },
  disc: { ...layout.centred, width: 96, height: 96, borderRadius: 48 },
  behind: {
    position: 'absolute',
    left: 12,
    right: 12,
    top: 12,
    height: 60,
    opacity: 0.55,
    backgroundColor: colors.surface3,
  },
});
