import { useSession } from '@/api/sessionStore';
import { colors, readableAccent, safeColor } from './theme';

/** The business's brand colour, made readable; without one, the app's own colour. */
export const useAccent = (): string =>
  readableAccent(
    safeColor(
      useSession(({ me }) => me?.tenant?.brand?.primary),
      colors.brand,
    ),
  );
