import { ComingScreen } from '@/business/kit/ComingScreen';

export default function BildirimSesleri() {
  return <ComingScreen title="Bildirim sesleri" />;
}
