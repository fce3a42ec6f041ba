/*
 * Shows `ComingScreen` titled "Masa", with `waiter` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function TableScreen() {
  return <ComingScreen title="Masa" access="waiter" />;
}
