import { ComingScreen } from '@/shell/ComingScreen';

export default function GonderiPaylas() {
  return <ComingScreen title="Gönder" />;
}
