import { ComingScreen } from '@/ui/ComingScreen';

export default function Taslaklar() {
  return <ComingScreen title="Taslaklar" />;
}
