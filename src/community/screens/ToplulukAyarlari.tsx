import { ComingScreen } from '@/shell/ComingScreen';

export default function ToplulukAyarlari() {
  return <ComingScreen title="Topluluk ayarları" />;
}
