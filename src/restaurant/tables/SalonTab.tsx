import { ComingScreen } from '@/business/core/ComingScreen';

export default function SalonTab() {
  return <ComingScreen title="Salon" back={false} access="waiter" />;
}
