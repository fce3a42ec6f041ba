/*
 * Draws the shared ComingScreen under the title for the profile.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Profil() {
  return <ComingScreen title="Profil" />;
}
