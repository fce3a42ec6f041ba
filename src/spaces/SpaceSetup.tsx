/*
 * Gives `ComingScreen` the title "Topluluk kur" and takes no input.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function SpaceSetup() {
  return <ComingScreen title="Topluluk kur" />;
}
