import { ComingScreen } from '@/business/core/ComingScreen';

export default function TableScreen() {
  return <ComingScreen title="Masa" access="waiter" />;
}
