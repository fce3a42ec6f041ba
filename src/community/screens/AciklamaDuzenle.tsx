/*
 * Shows ComingScreen with the title "Açıklamayı düzenle" and nothing else.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function AciklamaDuzenle() {
  return <ComingScreen title="Açıklamayı düzenle" />;
}
