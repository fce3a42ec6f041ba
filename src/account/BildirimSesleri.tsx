/*
 * Renders the shared `ComingScreen` with "Bildirim sesleri" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function BildirimSesleri() {
  return <ComingScreen title="Bildirim sesleri" />;
}
