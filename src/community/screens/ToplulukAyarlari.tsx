/*
 * Shows ComingScreen titled "Topluluk ayarları" and changes no settings.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ToplulukAyarlari() {
  return <ComingScreen title="Topluluk ayarları" />;
}
