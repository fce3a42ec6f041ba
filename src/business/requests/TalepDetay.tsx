import { ComingScreen } from '@/business/kit/ComingScreen';

export default function TalepDetay() {
  return <ComingScreen title="Talep" access="materialRequests" />;
}
