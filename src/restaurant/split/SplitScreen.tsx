import { ComingScreen } from '@/business/core/ComingScreen';

export default function SplitScreen() {
  return <ComingScreen title="Hesabı böl" access="waiter" />;
}
