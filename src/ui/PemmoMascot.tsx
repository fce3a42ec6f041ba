export type MascotPose = 'idle' | 'cover' | 'peek' | 'sad' | 'happy';

export interface PemmoMascotProps {
  pose: MascotPose;
  /** Any change plays the reaction of the current pose again. */
  beat: number;
  size?: number;
  /** It may move. */
  active: boolean;
  /** The user asked for less motion: a still picture. */
  reduced: boolean;
}

export function PemmoMascot(_props: PemmoMascotProps): React.ReactNode {
  return null;
}
