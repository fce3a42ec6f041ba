/*
 * Renders the shared `ComingScreen` with "Hata kayıtları" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function HataKayitlari() {
  return <ComingScreen title="Hata kayıtları" />;
}
