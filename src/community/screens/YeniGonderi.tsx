import { ComingScreen } from '@/shell/ComingScreen';

export default function YeniGonderi() {
  return <ComingScreen title="Yeni gönderi" />;
}
