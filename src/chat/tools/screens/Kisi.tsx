/*
 * Renders ComingScreen with the title "Kişi" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Kisi() {
  return <ComingScreen title="Kişi" />;
}
