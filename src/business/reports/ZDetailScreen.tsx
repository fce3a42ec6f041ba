import { ComingScreen } from '../core/ComingScreen';

export default function ZDetailScreen() {
  return <ComingScreen title="Z raporu" access="reports" />;
}
