/*
 * Shows the shared ComingScreen under the title Sohbet.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Sohbet() {
  return <ComingScreen title="Sohbet" />;
}
