import { ComingScreen } from '@/shell/ComingScreen';

export default function Cihazlar() {
  return <ComingScreen title="Oturumlar ve cihazlar" />;
}
