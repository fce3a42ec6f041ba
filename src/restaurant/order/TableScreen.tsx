import { ComingScreen } from '@/business/kit/ComingScreen';

export default function TableScreen() {
  return <ComingScreen title="Masa" access="waiter" />;
}
