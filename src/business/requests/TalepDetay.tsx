import { ComingScreen } from '../core/ComingScreen';

export default function TalepDetay() {
  return <ComingScreen title="Talep" access="materialRequests" />;
}
