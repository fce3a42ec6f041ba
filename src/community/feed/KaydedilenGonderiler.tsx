import { ComingScreen } from '@/ui/ComingScreen';

export default function KaydedilenGonderiler() {
  return <ComingScreen title="Kaydedilenler" />;
}
