import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Bildirimler() {
  return <ComingScreen title="Bildirimler" back={false} />;
}
