import { ComingScreen } from '../core/ComingScreen';

export default function ValueReportScreen() {
  return <ComingScreen title="Kazanç" access="valueReport" />;
}
