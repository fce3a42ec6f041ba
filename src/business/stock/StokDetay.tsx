/*
 * Shows ComingScreen titled "Stok kalemi", with the `stock` access key.
 */
import { ComingScreen } from '../core/ComingScreen';

export default function StokDetay() {
  return <ComingScreen title="Stok kalemi" access="stock" />;
}
