/*
 * Renders the shared `ComingScreen` with "Profil" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function Profil() {
  return <ComingScreen title="Profil" />;
}
