import { ComingScreen } from '@/ui/ComingScreen';

export default function GonderiPaylas() {
  return <ComingScreen title="Gönder" />;
}
