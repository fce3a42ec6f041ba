/*
 * Renders ComingScreen with the title "Medya" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function SohbetMedya() {
  return <ComingScreen title="Medya" />;
}
