/*
 * Renders the shared ComingScreen titled "Hesabımı sil"; nothing is deleted here.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function HesapSil() {
  return <ComingScreen title="Hesabımı sil" />;
}
