import { ComingScreen } from '@/shell/ComingScreen';

export default function KaydedilenGonderiler() {
  return <ComingScreen title="Kaydedilenler" />;
}
