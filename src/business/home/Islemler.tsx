import { ComingScreen } from '@/ui/ComingScreen';

export default function Islemler() {
  return <ComingScreen title="Daha" back={false} />;
}
