/*
 * Renders ComingScreen titled "Taslaklar", without reading any drafts.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Taslaklar() {
  return <ComingScreen title="Taslaklar" />;
}
