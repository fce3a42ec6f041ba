import { ComingScreen } from '../core/ComingScreen';

export default function Musteri() {
  return <ComingScreen title="Müşteri" access="loyaltyLookup" />;
}
