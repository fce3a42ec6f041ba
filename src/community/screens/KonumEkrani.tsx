import { ComingScreen } from '@/shell/ComingScreen';

export default function KonumEkrani() {
  return <ComingScreen title="Konum" />;
}
