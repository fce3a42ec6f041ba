import { ComingScreen } from '@/shell/ComingScreen';

export default function Dogrulama() {
  return <ComingScreen title="Doğrulama" />;
}
