/*
 * Renders ComingScreen titled "Konum seç" and hands back no choice.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function KonumSec() {
  return <ComingScreen title="Konum seç" />;
}
