/*
 * Shows ComingScreen titled "Etiket" and reads no tag from the address.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function EtiketEkrani() {
  return <ComingScreen title="Etiket" />;
}
