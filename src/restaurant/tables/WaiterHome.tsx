import { ComingScreen } from '@/business/kit/ComingScreen';

export default function WaiterHome() {
  return <ComingScreen title="Garson modu" access="waiter" />;
}
