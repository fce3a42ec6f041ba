import { ComingScreen } from '@/shell/ComingScreen';

export default function Giris() {
  return <ComingScreen title="Giriş" back={false} />;
}
