/*
 * Draws the shared ComingScreen under the title for notification sounds.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function BildirimSesleri() {
  return <ComingScreen title="Bildirim sesleri" />;
}
