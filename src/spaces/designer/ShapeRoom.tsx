import { ComingScreen } from '@/ui/ComingScreen';

export default function ShapeRoom() {
  return <ComingScreen title="Odayı şekillendir" />;
}
