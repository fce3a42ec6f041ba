import { ComingScreen } from '@/ui/ComingScreen';

export default function Kisiler() {
  return <ComingScreen title="Kişiler" />;
}
