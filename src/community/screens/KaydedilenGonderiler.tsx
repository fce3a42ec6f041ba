/*
 * Shows ComingScreen titled "Kaydedilenler", without loading a list.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function KaydedilenGonderiler() {
  return <ComingScreen title="Kaydedilenler" />;
}
