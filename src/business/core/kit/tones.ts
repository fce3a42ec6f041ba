import { colors } from '@/ui/theme';

const NEUTRAL = '#a1a1aa';

const TONES = new Map<string, string>([
  ['amber', '#f59e0b'],
  ['sky', '#38bdf8'],
  ['violet', '#a78bfa'],
  ['indigo', '#818cf8'],
  ['emerald', '#10b981'],
  ['rose', '#f43f5e'],
  ['zinc', NEUTRAL],
  ['good', colors.success],
  ['warn', colors.warning],
  ['bad', colors.danger],
  ['info', colors.info],
  ['muted', NEUTRAL],
]);

/** The colour of a tone, the server's tone names included. */
export function toneColor(tone?: string | null): string {
  return TONES.get(tone ?? '') ?? NEUTRAL;
}
