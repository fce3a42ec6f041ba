/*
 * Shows ComingScreen titled "Stok", with the `stock` access key.
 */
import { ComingScreen } from '../core/ComingScreen';

export default function Stok() {
  return <ComingScreen title="Stok" access="stock" />;
}
