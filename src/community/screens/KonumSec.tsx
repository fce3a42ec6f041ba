import { ComingScreen } from '@/shell/ComingScreen';

export default function KonumSec() {
  return <ComingScreen title="Konum seç" />;
}
