import { ComingScreen } from '@/shell/ComingScreen';

export default function Karsilama() {
  return <ComingScreen title="Mirelo" back={false} />;
}
