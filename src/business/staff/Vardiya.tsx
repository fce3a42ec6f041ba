import { ComingScreen } from '../core/ComingScreen';

export default function Vardiya() {
  return <ComingScreen title="Vardiya" access="staff" />;
}
