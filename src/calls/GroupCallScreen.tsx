import { ComingScreen } from '@/ui/ComingScreen';

export default function GroupCallScreen() {
  return <ComingScreen title="Grup araması" />;
}
