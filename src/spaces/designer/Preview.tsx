import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import { trLower } from '@/api/formatters';
import { useRemoteImage } from '@/ui/remoteImage';
import { colors } from '@/ui/theme';
import type { RoomTheme } from '../core/roomTheme';
import { countdown, formatLabel } from '../core/spaceRules';
import type { RoomDesign } from './designRules';
import { PatternFill } from './PatternFill';

interface PreviewProps {
  name: string;
  design: RoomDesign;
  cover: string | null;
  t: RoomTheme;
}

/** How the room will look. */
export function Preview({ name, design: { format, pattern, widgets }, cover, t }: PreviewProps) {
  const picture = useRemoteImage(cover);
  const timer = widgets.find((widget) => widget.type === 'countdown');
  const left = countdown(timer?.at);
  return (
    <View aria-label="Canlı önizleme" role="group" style={styles.card}>
      <LinearGradient
        colors={[t.deep, t.bg]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <PatternFill pattern={pattern} main={t.main} />
      {picture.source ? (
        <>
          <Image source={picture.source} onError={picture.onError} contentFit="cover" style={StyleSheet.absoluteFill} />
          <LinearGradient colors={['rgba(0,0,0,0.1)', 'rgba(0,0,0,0.65)']} style={StyleSheet.absoluteFill} />
        </>
      ) : null}
      <Text maxFontSizeMultiplier={1.3} style={[styles.badge, { color: t.pale }]}>
        ÖNİZLEME
      </Text>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <Text numberOfLines={1} style={[styles.below, { color: t.pale }]}>
        {formatLabel(format)}
        {left ? ` · ${trLower(timer?.title ?? '')} ${left}` : ''}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { minHeight: 118, justifyContent: 'flex-end', padding: 14, borderRadius: 18, overflow: 'hidden' },
  badge: {
    position: 'absolute',
    top: 10,
    right: 10,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: 'rgba(0,0,0,0.4)',
    fontSize: 10,
    fontWeight: '700',
    letterSpacing: 0.6,
  },
  name: { marginTop: 24, fontSize: 18, lineHeight: 24, fontWeight: '700', color: colors.text },
  below: { fontSize: 12.5, lineHeight: 17 },
});
