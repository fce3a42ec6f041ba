import { ComingScreen } from '@/ui/ComingScreen';

export default function AciklamaDuzenle() {
  return <ComingScreen title="Açıklamayı düzenle" />;
}
