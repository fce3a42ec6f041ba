/*
 * Draws the shared ComingScreen under the title for notification settings.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function BildirimAyarlari() {
  return <ComingScreen title="Bildirim ayarları" />;
}
