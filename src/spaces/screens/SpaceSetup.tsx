import { ComingScreen } from '@/shell/ComingScreen';

export default function SpaceSetup() {
  return <ComingScreen title="Topluluk kur" />;
}
