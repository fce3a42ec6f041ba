import { ComingScreen } from '@/shell/ComingScreen';

export default function EtiketEkrani() {
  return <ComingScreen title="Etiket" />;
}
