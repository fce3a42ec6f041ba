import { ComingScreen } from '@/shell/ComingScreen';

export default function ShapeRoom() {
  return <ComingScreen title="Odayı şekillendir" />;
}
