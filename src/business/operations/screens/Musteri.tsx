/*
 * Renders ComingScreen titled "Müşteri", with loyaltyLookup as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Musteri() {
  return <ComingScreen title="Müşteri" access="loyaltyLookup" />;
}
