import { ComingScreen } from '@/business/kit/ComingScreen';

export default function GroupCallScreen() {
  return <ComingScreen title="Grup araması" />;
}
