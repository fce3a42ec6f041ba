import { useSession } from '@/api/sessionStore';
import { colors, readableAccent, safeColor } from './theme';

/** The business's own brand colour, safe and readable; the app's while there is none. */
export const useAccent = (): string =>
  readableAccent(
    safeColor(
      useSession(({ me }) => me?.tenant?.brand?.primary),
      colors.brand,
    ),
  );
