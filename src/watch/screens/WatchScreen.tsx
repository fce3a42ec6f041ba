/*
 * Fills the whole screen with ComingScreen, titled "Birlikte İzle".
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function WatchScreen() {
  return <ComingScreen title="Birlikte İzle" />;
}
