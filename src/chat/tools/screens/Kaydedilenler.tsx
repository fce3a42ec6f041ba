/*
 * Renders ComingScreen with the title "Kaydedilenler" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Kaydedilenler() {
  return <ComingScreen title="Kaydedilenler" />;
}
