import type { SpaceColorKey } from '@/api/records/spaces';
import { colorKey, colorOf, isHex, luminance, mix } from './spaceColors';

/** The colours that a room is drawn in. */
export interface RoomTheme {
  /** The room's colour: buttons and highlights. */
  main: string;
  /** Accents and secondary text on dark ground. */
  light: string;
  /** The colour as a faint fill. */
  soft: string;
  /** Text on a faint fill. */
  pale: string;
  bg: string;
  /** Cards, fields and the composer's buttons. */
  card: string;
  /** Where the header's gradient begins. */
  deep: string;
  text: string;
  muted: string;
  /** Placeholders and times. */
  faint: string;
  /** Text and icons on `main`. */
  onMain: string;
}

const PALETTES: Record<SpaceColorKey, Omit<RoomTheme, 'main' | 'light' | 'soft'>> = {
  orange: {
    pale: '#fed7aa',
    bg: '#0c0a08',
    card: '#171310',
    deep: '#7c2d12',
    text: '#e7e5e4',
    muted: '#a8a29e',
    faint: '#78716c',
    onMain: '#1c0f08',
  },
  violet: {
    pale: '#ddd6fe',
    bg: '#0b0a10',
    card: '#15131c',
    deep: '#4c1d95',
    text: '#e4e4e7',
    muted: '#a1a1aa',
    faint: '#71717a',
    onMain: '#1e1b4b',
  },
  pink: {
    pale: '#fbcfe8',
    bg: '#0d090c',
    card: '#171215',
    deep: '#831843',
    text: '#e7e5e4',
    muted: '#a1a1aa',
    faint: '#71717a',
    onMain: '#500724',
  },
  blue: {
    pale: '#dbeafe',
    bg: '#080b0f',
    card: '#111722',
    deep: '#1e3a8a',
    text: '#e2e8f0',
    muted: '#94a3b8',
    faint: '#64748b',
    onMain: '#0b1a3a',
  },
  green: {
    pale: '#dcfce7',
    bg: '#080c09',
    card: '#101812',
    deep: '#14532d',
    text: '#e4e7e4',
    muted: '#a1a8a1',
    faint: '#6b756b',
    onMain: '#052e16',
  },
};

/** From this luminance on, text on the colour is dark. */
const LIGHT_COLOR = 0.35;

/** The palette of a room's colour, which may be a custom one. */
export function roomTheme(color: unknown): RoomTheme {
  const { main, light, soft } = colorOf(color);
  if (!isHex(color)) return { main, light, soft, ...PALETTES[colorKey(color)] };
  return {
    main,
    light,
    soft,
    pale: mix(main, '#ffffff', 0.7),
    bg: mix(main, '#000000', 0.93),
    card: mix(main, '#111113', 0.88),
    deep: mix(main, '#000000', 0.55),
    text: '#e4e4e7',
    muted: '#a1a1aa',
    faint: '#71717a',
    onMain: luminance(main) > LIGHT_COLOR ? mix(main, '#000000', 0.82) : '#ffffff',
  };
}
