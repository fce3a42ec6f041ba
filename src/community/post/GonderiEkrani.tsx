import { ComingScreen } from '@/ui/ComingScreen';

export default function GonderiEkrani() {
  return <ComingScreen title="Gönderi" />;
}
