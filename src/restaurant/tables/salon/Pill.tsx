/*
 * Draws a small rounded label, with a dot and coloured words if a colour is given.
 */
import { StyleSheet, Text, View } from 'react-native';
import { alpha, colors, layout, radius, type } from '@/ui/theme';

/**
 * Lighter shades for the words; the dot keeps the colour as given. The match is by exact string,
 * so a colour not listed here, or written in capitals, is used unchanged.
 */
const LIGHTER: Record<string, string> = { '#34d399': '#6ee7b7', '#38bdf8': '#7dd3fc', '#f43f5e': '#fda4af' };

interface PillProps {
  text: string;
  color?: string;
  bg?: string;
}

export const Pill = ({ text, color, bg = alpha(colors.white, 0.05) }: PillProps) => (
  <View style={[styles.pill, { backgroundColor: bg }]}>
    {color && <View style={[styles.dot, { backgroundColor: color }]} />}
    <Text style={[styles.text, color && { color: LIGHTER[color] ?? color }]}>{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  pill: { ...layout.row, minHeight: 32, gap: 7, paddingHorizontal: 12, paddingVertical: 5, borderRadius: radius.pill },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { ...type.small, fontWeight: '600', fontVariant: ['tabular-nums'] },
});
