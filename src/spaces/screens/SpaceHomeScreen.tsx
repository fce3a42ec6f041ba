import { ComingScreen } from '@/shell/ComingScreen';

export default function SpaceHomeScreen() {
  return <ComingScreen title="Alan" />;
}
