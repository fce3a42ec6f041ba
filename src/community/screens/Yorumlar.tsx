/*
 * Shows ComingScreen titled "Yorumlar" and loads no comments.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Yorumlar() {
  return <ComingScreen title="Yorumlar" />;
}
