import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Stok() {
  return <ComingScreen title="Stok" access="stock" />;
}
