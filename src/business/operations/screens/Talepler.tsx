/*
 * Renders ComingScreen titled "Talepler", with materialRequests as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Talepler() {
  return <ComingScreen title="Talepler" access="materialRequests" />;
}
