import { ComingScreen } from '@/shell/ComingScreen';

export default function Kisiler() {
  return <ComingScreen title="Kişiler" />;
}
