import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ValueReportScreen() {
  return <ComingScreen title="Kazanç" access="valueReport" />;
}
