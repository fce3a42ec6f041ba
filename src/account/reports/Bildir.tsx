import { ComingScreen } from '@/ui/ComingScreen';

export default function Bildir() {
  return <ComingScreen title="Bildir" />;
}
