import type { VoiceOrderAnswer } from '@/api/records/restaurant';
import { Mic } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';

interface VoiceOrderButtonProps {
  branch: number | null;
  onResult(answer: VoiceOrderAnswer): void;
  accent: string;
  size?: number;
  solid?: boolean;
}

/** Holds the place of the spoken order. */
export const VoiceOrderButton = ({ size = 52 }: VoiceOrderButtonProps) => (
  <IconButton label="Sesli sipariş" size={size} tint="#7c3aed" disabled>
    <Mic size={0.38 * size} color={colors.white} />
  </IconButton>
);
