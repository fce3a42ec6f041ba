import { ComingScreen } from '@/ui/ComingScreen';

export default function KonumEkrani() {
  return <ComingScreen title="Konum" />;
}
