/*
 * Renders the shared `ComingScreen` with "Bildirim ayarları" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function BildirimAyarlari() {
  return <ComingScreen title="Bildirim ayarları" />;
}
