import { ComingScreen } from '@/business/kit/ComingScreen';

export default function StokDetay() {
  return <ComingScreen title="Stok kalemi" access="stock" />;
}
