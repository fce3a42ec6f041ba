/*
 * Renders ComingScreen titled "Yeni gönderi", without a form of its own.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function YeniGonderi() {
  return <ComingScreen title="Yeni gönderi" />;
}
