/*
 * Renders the shared ComingScreen and passes it the access key 'reports'.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Raporlar() {
  return <ComingScreen title="Raporlar" access="reports" />;
}
