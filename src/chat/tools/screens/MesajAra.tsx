/*
 * Renders ComingScreen with the title "Mesaj ara", keeping no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function MesajAra() {
  return <ComingScreen title="Mesaj ara" />;
}
