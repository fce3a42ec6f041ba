import { ComingScreen } from '@/shell/ComingScreen';

export default function Yorumlar() {
  return <ComingScreen title="Yorumlar" />;
}
