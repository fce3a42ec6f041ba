import { ComingScreen } from '@/business/kit/ComingScreen';

export default function GelenKutusu() {
  return <ComingScreen title="Gelen kutusu" access="inbox" />;
}
