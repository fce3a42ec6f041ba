import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Rozetlerim() {
  return <ComingScreen title="Rozetlerim" />;
}
