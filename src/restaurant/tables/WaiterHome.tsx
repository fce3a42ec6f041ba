import { ComingScreen } from '@/business/core/ComingScreen';

export default function WaiterHome() {
  return <ComingScreen title="Garson modu" access="waiter" />;
}
