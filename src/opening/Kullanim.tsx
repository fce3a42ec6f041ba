import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Kullanim() {
  return <ComingScreen title="Kullanım" back={false} />;
}
