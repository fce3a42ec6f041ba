/*
 * Draws the shared ComingScreen under the title for notification permission.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function BildirimIzni() {
  return <ComingScreen title="Bildirim izni" />;
}
