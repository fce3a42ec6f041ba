import { ComingScreen } from '@/ui/ComingScreen';

export default function ToplulukTab() {
  return <ComingScreen title="Topluluk" back={false} />;
}
