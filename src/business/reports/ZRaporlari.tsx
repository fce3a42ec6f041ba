import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ZRaporlari() {
  return <ComingScreen title="Z raporları" access="reports" />;
}
