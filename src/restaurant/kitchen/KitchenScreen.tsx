import { ComingScreen } from '@/business/core/ComingScreen';

export default function KitchenScreen() {
  return <ComingScreen title="Mutfak" access="kitchen" />;
}
