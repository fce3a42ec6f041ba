import { impact, notice, selectionTick } from '@/platform/haptics';

/** Touch feedback. It plays whether or not the user has switched the app's effects off. */
export const haptic = {
  light: () => impact('light'),
  medium: () => impact('medium'),
  select: () => selectionTick(),
  success: () => notice('success'),
  error: () => notice('error'),
  warning: () => notice('warning'),
};
