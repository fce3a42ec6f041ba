import { ComingScreen } from '@/business/core/ComingScreen';

export default function MenuScreen() {
  return <ComingScreen title="Menü" access="menu" />;
}
