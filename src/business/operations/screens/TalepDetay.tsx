/*
 * Renders ComingScreen titled "Talep", with materialRequests as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function TalepDetay() {
  return <ComingScreen title="Talep" access="materialRequests" />;
}
