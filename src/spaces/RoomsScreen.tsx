/*
 * Renders `ComingScreen` for the list of rooms, titled "Odalar".
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function RoomsScreen() {
  return <ComingScreen title="Odalar" />;
}
