import { ComingScreen } from '@/shell/ComingScreen';

export default function TakipIstekleri() {
  return <ComingScreen title="Takip istekleri" />;
}
