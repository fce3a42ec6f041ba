import { ComingScreen } from '@/business/kit/ComingScreen';

export default function CallScreen() {
  return <ComingScreen title="Arama" />;
}
