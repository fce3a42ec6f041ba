import { ComingScreen } from '@/business/kit/ComingScreen';

export default function SplitScreen() {
  return <ComingScreen title="Hesabı böl" access="waiter" />;
}
