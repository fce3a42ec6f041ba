/*
 * Renders the shared ComingScreen under the same access key as Raporlar.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function ZDetailScreen() {
  return <ComingScreen title="Z raporu" access="reports" />;
}
