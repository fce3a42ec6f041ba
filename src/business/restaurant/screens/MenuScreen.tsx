/*
 * Shows `ComingScreen` titled "Menü", with `menu` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function MenuScreen() {
  return <ComingScreen title="Menü" access="menu" />;
}
