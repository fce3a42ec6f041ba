import { ComingScreen } from '@/ui/ComingScreen';

export default function EtiketEkrani() {
  return <ComingScreen title="Etiket" />;
}
