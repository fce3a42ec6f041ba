/*
 * Shows the common ComingScreen with a group call title, statelessly.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function GroupCallScreen() {
  return <ComingScreen title="Grup araması" />;
}
