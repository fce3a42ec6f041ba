/*
 * Fills the shared `ComingScreen` with the title "Odayı şekillendir".
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ShapeRoom() {
  return <ComingScreen title="Odayı şekillendir" />;
}
