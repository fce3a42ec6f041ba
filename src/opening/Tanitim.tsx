import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Tanitim() {
  return <ComingScreen title="Tanıtım" back={false} />;
}
