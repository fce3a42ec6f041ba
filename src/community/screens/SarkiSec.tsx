/*
 * Renders ComingScreen titled "Şarkı seç" and hands back no choice.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function SarkiSec() {
  return <ComingScreen title="Şarkı seç" />;
}
