import { ComingScreen } from '@/ui/ComingScreen';

export default function YeniGonderi() {
  return <ComingScreen title="Yeni gönderi" />;
}
