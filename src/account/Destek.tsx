import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Destek() {
  return <ComingScreen title="Kullanıcı ara" />;
}
