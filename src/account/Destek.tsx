/*
 * Renders the shared `ComingScreen` with "Kullanıcı ara" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function Destek() {
  return <ComingScreen title="Kullanıcı ara" />;
}
