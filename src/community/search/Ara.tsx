import { ComingScreen } from '@/ui/ComingScreen';

export default function Ara() {
  return <ComingScreen title="Ara" />;
}
