/*
 * Passes the title "Bildirimlerim" to ComingScreen and leaves back unset.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Bildirimlerim() {
  return <ComingScreen title="Bildirimlerim" />;
}
