import { ComingScreen } from '@/ui/ComingScreen';

export default function TakipIstekleri() {
  return <ComingScreen title="Takip istekleri" />;
}
