import type { StyleProp, TextStyle } from 'react-native';
import { Text } from 'react-native';
import { useTime } from '@/services/useNow';
import { useCall } from '../core/callStore';
import { statusText } from './callScreenRules';

interface CallStatusProps {
  before?: string;
  /** Where there is no room for larger letters. */
  maxScale?: number;
  style: StyleProp<TextStyle>;
}

/** The state of the call, or how long it has lasted. A component of its own, because it is drawn every second. */
export function CallStatus({ before = '', maxScale, style }: CallStatusProps) {
  const call = useCall();
  const isRunning = call.connectedAt !== null && call.phase !== 'ended';
  const now = useTime(isRunning);
  return (
    <Text
      accessibilityLiveRegion={call.phase === 'active' ? 'none' : 'polite'}
      maxFontSizeMultiplier={maxScale}
      style={style}
    >
      {before + statusText(call, now)}
    </Text>
  );
}
