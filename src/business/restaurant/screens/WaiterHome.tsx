/*
 * Shows `ComingScreen` titled "Garson modu", with `waiter` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function WaiterHome() {
  return <ComingScreen title="Garson modu" access="waiter" />;
}
