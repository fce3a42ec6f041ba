/*
 * Renders the shared ComingScreen titled "Ayarlar" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function HesapAyarlari() {
  return <ComingScreen title="Ayarlar" />;
}
