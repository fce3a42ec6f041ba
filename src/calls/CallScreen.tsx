import { ComingScreen } from '@/ui/ComingScreen';

export default function CallScreen() {
  return <ComingScreen title="Arama" />;
}
