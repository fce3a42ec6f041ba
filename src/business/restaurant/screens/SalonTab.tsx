/*
 * Shows `ComingScreen` titled "Salon", with `waiter` as its access and `back` turned off.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function SalonTab() {
  return <ComingScreen title="Salon" back={false} access="waiter" />;
}
