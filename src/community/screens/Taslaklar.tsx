import { ComingScreen } from '@/shell/ComingScreen';

export default function Taslaklar() {
  return <ComingScreen title="Taslaklar" />;
}
