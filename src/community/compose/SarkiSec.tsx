import { ComingScreen } from '@/ui/ComingScreen';

export default function SarkiSec() {
  return <ComingScreen title="Şarkı seç" />;
}
