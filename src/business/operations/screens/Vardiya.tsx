/*
 * Renders ComingScreen titled "Vardiya", with staff as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Vardiya() {
  return <ComingScreen title="Vardiya" access="staff" />;
}
