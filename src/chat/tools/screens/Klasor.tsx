/*
 * Renders ComingScreen with the title "Klasör" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Klasor() {
  return <ComingScreen title="Klasör" />;
}
