import { ComingScreen } from '@/shell/ComingScreen';

export default function Kayit() {
  return <ComingScreen title="Kayıt ol" />;
}
