/*
 * Renders ComingScreen with the title "Yeni grup", keeping no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function YeniGrup() {
  return <ComingScreen title="Yeni grup" />;
}
