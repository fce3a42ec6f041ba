import { ComingScreen } from '@/business/kit/ComingScreen';

export default function BildirimIzni() {
  return <ComingScreen title="Bildirim izni" />;
}
