import { ComingScreen } from '@/ui/ComingScreen';

export default function Bildirimlerim() {
  return <ComingScreen title="Bildirimlerim" />;
}
