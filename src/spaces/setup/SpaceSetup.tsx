import { ComingScreen } from '@/ui/ComingScreen';

export default function SpaceSetup() {
  return <ComingScreen title="Topluluk kur" />;
}
