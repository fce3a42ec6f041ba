import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Musteri() {
  return <ComingScreen title="Müşteri" access="loyaltyLookup" />;
}
