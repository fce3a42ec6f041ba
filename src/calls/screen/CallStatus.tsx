import type { StyleProp, TextStyle } from 'react-native';
import { Text } from 'react-native';
import { useTicker } from '@/ui/useTicker';
import { useCall } from '../core/callStore';
import { statusText } from './callScreenRules';

/** How the call stands; while it runs, for how long. Apart from the screen, for it is drawn every second. */
export function CallStatus({ before = '', style }: { before?: string; style: StyleProp<TextStyle> }) {
  const call = useCall();
  const isRunning = call.connectedAt !== null && call.phase !== 'ended';
  const now = useTicker(isRunning);
  return (
    <Text aria-live="polite" style={style}>
      {before + statusText(call, now)}
    </Text>
  );
}
