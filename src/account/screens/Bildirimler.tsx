/*
 * Notifications page that draws the shared ComingScreen with back off.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Bildirimler() {
  return <ComingScreen title="Bildirimler" back={false} />;
}
