/*
 * Shows ComingScreen titled "Gönder"; nothing is sent from here.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function GonderiPaylas() {
  return <ComingScreen title="Gönder" />;
}
