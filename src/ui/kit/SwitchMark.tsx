import { Switch, View } from 'react-native';
import { covered } from '@/platform/dialog';
import { useAccent } from '../accent';
import { colors } from '../theme';

/** In browsers the thumb has a separate colour when it is on. */
export const browserThumb = { activeThumbColor: colors.white };

/** Only shows the state of a switch. The row around it has the role and takes the taps. */
export function SwitchMark({ on, disabled = false }: { on: boolean; disabled?: boolean }) {
  const accent = useAccent();
  return (
    <View {...covered} aria-hidden style={{ pointerEvents: 'none', opacity: disabled ? 0.45 : 1 }}>
      <Switch
        value={on}
        trackColor={{ false: colors.borderStrong, true: accent }}
        thumbColor={colors.white}
        {...browserThumb}
      />
    </View>
  );
}
