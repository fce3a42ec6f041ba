import { ComingScreen } from '@/business/kit/ComingScreen';

export default function BildirimAyarlari() {
  return <ComingScreen title="Bildirim ayarları" />;
}
