import { ComingScreen } from '@/shell/ComingScreen';

export default function ToplulukTab() {
  return <ComingScreen title="Topluluk" back={false} />;
}
