import { ComingScreen } from '../core/ComingScreen';

export default function ZRaporlari() {
  return <ComingScreen title="Z raporları" access="reports" />;
}
