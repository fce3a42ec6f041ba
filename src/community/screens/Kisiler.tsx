/*
 * Renders ComingScreen titled "Kişiler" and takes no parameters.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Kisiler() {
  return <ComingScreen title="Kişiler" />;
}
