import { ComingScreen } from '@/shell/ComingScreen';

export default function Ara() {
  return <ComingScreen title="Ara" />;
}
