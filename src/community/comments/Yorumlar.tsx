import { ComingScreen } from '@/ui/ComingScreen';

export default function Yorumlar() {
  return <ComingScreen title="Yorumlar" />;
}
