import { ComingScreen } from '@/business/kit/ComingScreen';

export default function HataKayitlari() {
  return <ComingScreen title="Hata kayıtları" />;
}
