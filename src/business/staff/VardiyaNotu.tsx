import { ComingScreen } from '@/business/kit/ComingScreen';

export default function VardiyaNotu() {
  return <ComingScreen title="Vardiya notu" />;
}
