import { ComingScreen } from '@/shell/ComingScreen';

export default function GonderiEkrani() {
  return <ComingScreen title="Gönderi" />;
}
