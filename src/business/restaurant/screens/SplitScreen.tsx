/*
 * Shows `ComingScreen` titled "Hesabı böl", with `waiter` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function SplitScreen() {
  return <ComingScreen title="Hesabı böl" access="waiter" />;
}
