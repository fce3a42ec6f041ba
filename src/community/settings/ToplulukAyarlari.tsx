import { ComingScreen } from '@/ui/ComingScreen';

export default function ToplulukAyarlari() {
  return <ComingScreen title="Topluluk ayarları" />;
}
