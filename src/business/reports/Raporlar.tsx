import { ComingScreen } from '../core/ComingScreen';

export default function Raporlar() {
  return <ComingScreen title="Raporlar" access="reports" />;
}
