/*
 * Renders the shared ComingScreen, with the access key that ZDetailScreen passes too.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function ZRaporlari() {
  return <ComingScreen title="Z raporları" access="reports" />;
}
