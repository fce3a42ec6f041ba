/*
 * Renders ComingScreen with the title "Yeni sohbet", keeping no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function YeniSohbet() {
  return <ComingScreen title="Yeni sohbet" />;
}
