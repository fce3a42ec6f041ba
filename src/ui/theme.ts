import { StyleSheet, type TextStyle } from 'react-native';

export const colors = {
  bg: '#08080a',
  bgElevated: '#0d0d11',
  surface: '#121217',
  surface2: '#18181d',
  surface3: '#222228',
  border: '#26262c',
  borderStrong: '#34343c',
  text: '#fafafa',
  textMuted: '#a1a1aa',
  textSubtle: '#8b8b95',
  textFaint: '#65656e',
  brand: '#7c4dff',
  brand2: '#d946ef',
  brandDeep: '#4f1dd8',
  brandSoft: 'rgba(124,77,255,0.16)',
  brandText: '#c4b5fd',
  onBrand: '#ffffff',
  link: '#a5b4fc',
  success: '#10b981',
  successSoft: 'rgba(16,185,129,0.14)',
  warning: '#f59e0b',
  warningSoft: 'rgba(245,158,11,0.14)',
  warningText: '#fcd34d',
  danger: '#ef4444',
  dangerSoft: 'rgba(239,68,68,0.14)',
  dangerText: '#fca5a5',
  info: '#38bdf8',
  infoSoft: 'rgba(56,189,248,0.14)',
  online: '#22c55e',
  overlay: 'rgba(0,0,0,0.6)',
  bubbleOut: '#4c2fc4',
  bubbleIn: '#1b1b21',
  white: '#ffffff',
  black: '#000000',
} as const;

export const gradients = {
  brand: ['#7c4dff', '#d946ef'],
  brandDeep: ['#4f1dd8', '#8b5cf6'],
  soft: ['#c4b5fd', '#f5d0fe'],
} as const;

export const radius = { xs: 6, sm: 10, md: 14, lg: 18, xl: 24, pill: 999 } as const;

export const space = { xs: 4, sm: 8, md: 12, lg: 16, xl: 20, xxl: 28 } as const;

/** Whole styles, and beginnings of others: `{ ...layout.row, gap: space.sm }`. */
export const layout = StyleSheet.create({
  fill: { flex: 1 },
  screen: { flex: 1, backgroundColor: colors.bg },
  row: { flexDirection: 'row', alignItems: 'center' },
  centred: { alignItems: 'center', justifyContent: 'center' },
  card: { borderWidth: 1, borderColor: colors.border, backgroundColor: colors.surface },
});

// Browsers lack the phone's medium font and would fall back to a serif font.
const inBrowser = process.env.EXPO_OS === 'web';
const plain = inBrowser ? 'System' : 'sans-serif';
const medium = inBrowser ? 'System' : 'sans-serif-medium';

export const type = {
  display: {
    fontSize: 28,
    lineHeight: 34,
    fontWeight: '800',
    fontFamily: plain,
    color: colors.text,
    letterSpacing: -0.5,
  },
  title: {
    fontSize: 20,
    lineHeight: 26,
    fontWeight: '700',
    fontFamily: plain,
    color: colors.text,
    letterSpacing: -0.2,
  },
  heading: { fontSize: 17, lineHeight: 22, fontWeight: '700', fontFamily: plain, color: colors.text },
  body: { fontSize: 15.5, lineHeight: 21, fontFamily: plain, color: colors.text },
  bodyStrong: { fontSize: 15.5, lineHeight: 21, fontWeight: '600', fontFamily: medium, color: colors.text },
  small: { fontSize: 13.5, lineHeight: 18, fontFamily: plain, color: colors.textMuted },
  caption: { fontSize: 12, lineHeight: 16, fontFamily: plain, color: colors.textSubtle },
  label: {
    fontSize: 12,
    lineHeight: 16,
    fontWeight: '600',
    fontFamily: medium,
    color: colors.textSubtle,
    letterSpacing: 0.6,
  },
  number: {
    fontSize: 15.5,
    lineHeight: 21,
    fontWeight: '600',
    fontFamily: medium,
    color: colors.text,
    fontVariant: ['tabular-nums'],
  },
  /** The number in a badge. Each badge sets its own font size. */
  count: { fontWeight: '700', fontFamily: plain, color: colors.white },
  hero: {
    fontSize: 40,
    lineHeight: 46,
    fontWeight: '700',
    fontFamily: medium,
    color: colors.text,
    letterSpacing: -1.5,
    fontVariant: ['tabular-nums'],
  },
} satisfies Record<string, TextStyle>;

const HEX = /^#[0-9a-f]{6}$/i;
const HEX_OR_BARE = /^#?([0-9a-f]{6})$/i;

/** The red, green and blue channels (0 to 255) of six hexadecimal digits. */
function channels(digits: string): [number, number, number] {
  const all = Number.parseInt(digits, 16);
  return [all >> 16, (all >> 8) & 255, all & 255];
}

/** Lightness from 0 to 1 on the stored channel values, without gamma correction. */
function lightness([r, g, b]: readonly [number, number, number]): number {
  return (0.2126 * r + 0.7152 * g + 0.0722 * b) / 255;
}

/** Makes a #rrggbb colour translucent. Any other text is returned unchanged. */
export function alpha(color: string, alpha: number): string {
  const digits = HEX_OR_BARE.exec(color.trim())?.[1];
  return digits ? `rgba(${channels(digits).join(',')},${alpha})` : color;
}

/** Checks a colour from the server; returns the fallback when it is invalid. */
export function safeColor(value: string | null | undefined, fallback: string = colors.brand): string {
  const trimmed = value?.trim() ?? '';
  return HEX.test(trimmed) ? trimmed : fallback;
}

/** Makes a dark colour light enough to be read on the dark theme. */
export function readableAccent(color: string): string {
  if (!HEX.test(color)) return colors.brand;
  const rgb = channels(color.slice(1));
  const light = lightness(rgb);
  const k = 0.32 / Math.max(light, 0.05);
  const lifted = light < 0.32 ? rgb.map((c) => Math.min(255, Math.round(c * k + 30))) : rgb;
  return `#${lifted.map((c) => c.toString(16).padStart(2, '0')).join('')}`;
}

/** The text colour on a #rrggbb background: white, or dark on light colours. */
export function textOn(fill: string): string {
  return lightness(channels(fill.slice(1))) > 0.68 ? '#18181b' : colors.white;
}
