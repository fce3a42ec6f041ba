import { ComingScreen } from '@/ui/ComingScreen';

export default function KonumSec() {
  return <ComingScreen title="Konum seç" />;
}
