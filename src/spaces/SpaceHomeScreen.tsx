/*
 * Renders `ComingScreen` under the title "Alan", with no data of its own.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function SpaceHomeScreen() {
  return <ComingScreen title="Alan" />;
}
