/*
 * Renders `ComingScreen` for a single room, with the title "Oda".
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function RoomScreen() {
  return <ComingScreen title="Oda" />;
}
