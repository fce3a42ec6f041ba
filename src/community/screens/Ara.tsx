/*
 * Renders ComingScreen titled "Ara", without any search of its own.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Ara() {
  return <ComingScreen title="Ara" />;
}
