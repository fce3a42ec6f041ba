import { ComingScreen } from '@/shell/ComingScreen';

export default function AciklamaDuzenle() {
  return <ComingScreen title="Açıklamayı düzenle" />;
}
