import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Islemler() {
  return <ComingScreen title="Daha" back={false} />;
}
