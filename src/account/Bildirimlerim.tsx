/*
 * Renders the business kit's `ComingScreen` with "Bildirimlerim" as its title.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Bildirimlerim() {
  return <ComingScreen title="Bildirimlerim" />;
}
