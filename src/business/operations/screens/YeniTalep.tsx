/*
 * Renders ComingScreen titled "Yeni talep", with mrCreate as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function YeniTalep() {
  return <ComingScreen title="Yeni talep" access="mrCreate" />;
}
