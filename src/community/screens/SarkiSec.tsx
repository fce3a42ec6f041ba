import { ComingScreen } from '@/shell/ComingScreen';

export default function SarkiSec() {
  return <ComingScreen title="Şarkı seç" />;
}
