/*
 * Renders ComingScreen titled "Gönderi" and loads no post.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function GonderiEkrani() {
  return <ComingScreen title="Gönderi" />;
}
