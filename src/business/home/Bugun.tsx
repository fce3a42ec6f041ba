/*
 * Fills this screen with the shared ComingScreen, titled "Bugün", with back turned off.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function Bugun() {
  return <ComingScreen title="Bugün" back={false} />;
}
