/*
 * Renders the shared `ComingScreen` with "Rozetlerim" as its title.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function Rozetlerim() {
  return <ComingScreen title="Rozetlerim" />;
}
