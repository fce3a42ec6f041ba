/*
 * Renders the shared `ComingScreen` titled "Bildirimler", with `back` switched off.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function Bildirimler() {
  return <ComingScreen title="Bildirimler" back={false} />;
}
