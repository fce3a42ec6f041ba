/*
 * Shows the common ComingScreen with a call title, without state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function CallScreen() {
  return <ComingScreen title="Arama" />;
}
