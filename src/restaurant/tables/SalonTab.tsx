import { ComingScreen } from '@/business/kit/ComingScreen';

export default function SalonTab() {
  return <ComingScreen title="Salon" back={false} access="waiter" />;
}
