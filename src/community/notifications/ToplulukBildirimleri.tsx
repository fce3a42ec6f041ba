import { ComingScreen } from '@/ui/ComingScreen';

export default function ToplulukBildirimleri() {
  return <ComingScreen title="Bildirimler" />;
}
