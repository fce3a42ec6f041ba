/*
 * Renders ComingScreen with the title "Görsel" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Gorsel() {
  return <ComingScreen title="Görsel" />;
}
