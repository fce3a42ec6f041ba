import { ComingScreen } from '@/business/kit/ComingScreen';

export default function MenuScreen() {
  return <ComingScreen title="Menü" access="menu" />;
}
