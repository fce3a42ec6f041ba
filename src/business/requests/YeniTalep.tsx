import { ComingScreen } from '@/business/kit/ComingScreen';

export default function YeniTalep() {
  return <ComingScreen title="Yeni talep" access="mrCreate" />;
}
