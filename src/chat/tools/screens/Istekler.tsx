/*
 * Renders ComingScreen with the title "Mesaj istekleri", keeping no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Istekler() {
  return <ComingScreen title="Mesaj istekleri" />;
}
