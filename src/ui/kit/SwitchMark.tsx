import { Switch, View } from 'react-native';
import { covered } from '@/platform/dialog';
import { useAccent } from '../accent';
import { colors } from '../theme';

/** A browser's switch has a colour of its own for a thumb that is on. */
const browserThumb = { activeThumbColor: colors.white };

/** Draws a switch in a row that is one: the row takes the taps, and is what screen readers meet. */
export function SwitchMark({ on }: { on: boolean }) {
  const accent = useAccent();
  return (
    <View {...covered} aria-hidden style={{ pointerEvents: 'none' }}>
      <Switch
        value={on}
        trackColor={{ false: colors.borderStrong, true: accent }}
        thumbColor={colors.white}
        {...browserThumb}
      />
    </View>
  );
}
