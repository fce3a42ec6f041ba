/*
 * Renders the shared `ComingScreen` with "Bildirim izni" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function BildirimIzni() {
  return <ComingScreen title="Bildirim izni" />;
}
