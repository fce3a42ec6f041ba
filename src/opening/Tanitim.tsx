import { ComingScreen } from '@/ui/ComingScreen';

export default function Tanitim() {
  return <ComingScreen title="Tanıtım" back={false} />;
}
