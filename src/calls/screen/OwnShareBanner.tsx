/*
 * Shows a green card while the own screen is being shared, with a title for the current step, a
 * quality chip, and a row to change the mode or stop. The state comes from useCall and each press
 * goes to the calls manager; nothing is kept here. A new mode therefore shows as active only once
 * the store reports it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Clapperboard, FileText, ScreenShare, Zap } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { useCall } from '../core/callStore';
import { isSharing, type ShareState } from '../core/screenShareModel';
import { calls } from '../direct/callManager';
import { SmallBtn } from './callButtons';
import { QualityChip } from './ScreenShareView';

/**
 * This table also decides whether the banner appears: a phase without an entry yields no title,
 * and the component returns null. A new phase that should be visible needs a text here.
 */
const TITLES: Partial<Record<ShareState['phase'], string>> = {
  consent: 'İzin bekleniyor…',
  starting: 'Paylaşım başlıyor…',
  negotiating: 'Paylaşım başlıyor…',
  live: 'Ekranınız paylaşılıyor',
  stopping: 'Paylaşım durduruluyor…',
};

/**
 * "as const" keeps each mode a literal type, so setShareMode receives 'film', 'smooth' or 'text'
 * instead of a plain string.
 */
const MODES = [
  { mode: 'film', label: 'Film', icon: Clapperboard },
  { mode: 'smooth', label: '60 fps', icon: Zap },
  { mode: 'text', label: 'Metin', icon: FileText },
] as const;

/** Says that the own screen is seen, how well, and ends that. */
export function OwnShareBanner() {
  const { share, quality, qualityText } = useCall();
  const title = TITLES[share.phase];
  if (!title) return null;
  // Quality is passed on only in the 'live' phase; otherwise the chip gets null and draws nothing,
  // even if the store still holds a value. The row of buttons has its own condition, isSharing, so
  // a title can stand without it.
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <ScreenShare size={20} color={colors.white} />
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <QualityChip q={share.phase === 'live' ? quality : null} text={qualityText} />
      </View>
      {isSharing(share) && (
        <View style={styles.row}>
          {MODES.map(({ mode, label, icon }) => (
            <SmallBtn
              key={mode}
              label={label}
              icon={icon}
              active={share.mode === mode}
              onPress={() => calls.setShareMode(mode)}
            />
          ))}
          <PlainButton
            aria-label="Paylaşımı durdur"
            hitSlop={8}
            onPress={() => calls.stopShare()}
            style={styles.stop}
            fade={0.75}
          >
            <Text maxFontSizeMultiplier={1.2} style={styles.stopText}>
              Durdur
            </Text>
          </PlainButton>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { margin: 16, gap: 12, padding: 12, borderRadius: 18, backgroundColor: '#15803d' },
  row: { ...layout.row, flexWrap: 'wrap', gap: 6 },
  title: { color: colors.white, fontSize: 15, fontWeight: '700', flexGrow: 1, flexBasis: 120 },
  stop: {
    marginLeft: 'auto',
    height: 38,
    justifyContent: 'center',
    paddingHorizontal: 13,
    borderRadius: 19,
    backgroundColor: colors.danger,
  },
  stopText: { color: colors.white, fontSize: 13.5, fontWeight: '700' },
});
