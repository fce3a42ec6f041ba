import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ZDetailScreen() {
  return <ComingScreen title="Z raporu" access="reports" />;
}
