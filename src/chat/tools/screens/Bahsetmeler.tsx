/*
 * Renders ComingScreen with the title "Bahsetmeler" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Bahsetmeler() {
  return <ComingScreen title="Bahsetmeler" />;
}
