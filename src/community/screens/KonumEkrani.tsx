/*
 * Shows ComingScreen with "Konum" as its fixed title.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function KonumEkrani() {
  return <ComingScreen title="Konum" />;
}
