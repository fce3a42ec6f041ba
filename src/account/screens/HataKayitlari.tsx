/*
 * Draws the shared ComingScreen under the title for error logs.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function HataKayitlari() {
  return <ComingScreen title="Hata kayıtları" />;
}
