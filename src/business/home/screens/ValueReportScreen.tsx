/*
 * Renders the shared ComingScreen and passes it the access key 'valueReport'.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function ValueReportScreen() {
  return <ComingScreen title="Kazanç" access="valueReport" />;
}
