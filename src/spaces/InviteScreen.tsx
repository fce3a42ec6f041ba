/*
 * Passes the title "Davet" to `ComingScreen` and loads nothing itself.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function InviteScreen() {
  return <ComingScreen title="Davet" />;
}
