/*
 * Shows the shared ComingScreen under the title Kio.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function KioScreen() {
  return <ComingScreen title="Kio" />;
}
