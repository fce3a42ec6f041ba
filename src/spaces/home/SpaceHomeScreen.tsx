import { ComingScreen } from '@/ui/ComingScreen';

export default function SpaceHomeScreen() {
  return <ComingScreen title="Alan" />;
}
