/*
 * Renders ComingScreen titled "Stok", with stock as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Stok() {
  return <ComingScreen title="Stok" access="stock" />;
}
