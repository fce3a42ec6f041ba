/*
 * Shows `ComingScreen` titled "Mutfak", with `kitchen` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function KitchenScreen() {
  return <ComingScreen title="Mutfak" access="kitchen" />;
}
