import { ComingScreen } from '@/ui/ComingScreen';

export default function VardiyaNotu() {
  return <ComingScreen title="Vardiya notu" />;
}
