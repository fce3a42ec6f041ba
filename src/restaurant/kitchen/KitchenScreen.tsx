import { ComingScreen } from '@/business/kit/ComingScreen';

export default function KitchenScreen() {
  return <ComingScreen title="Mutfak" access="kitchen" />;
}
