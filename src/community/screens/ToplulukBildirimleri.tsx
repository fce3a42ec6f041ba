import { ComingScreen } from '@/shell/ComingScreen';

export default function ToplulukBildirimleri() {
  return <ComingScreen title="Bildirimler" />;
}
