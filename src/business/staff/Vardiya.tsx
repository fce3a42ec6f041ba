import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Vardiya() {
  return <ComingScreen title="Vardiya" access="staff" />;
}
