/*
 * Renders ComingScreen titled "Stok kalemi", sharing the stock access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function StokDetay() {
  return <ComingScreen title="Stok kalemi" access="stock" />;
}
