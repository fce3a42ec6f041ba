/*
 * Renders ComingScreen with the title "Görenler" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Gorenler() {
  return <ComingScreen title="Görenler" />;
}
