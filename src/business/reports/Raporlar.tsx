import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Raporlar() {
  return <ComingScreen title="Raporlar" access="reports" />;
}
