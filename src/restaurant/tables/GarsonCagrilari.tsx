import { ComingScreen } from '@/business/core/ComingScreen';

export default function GarsonCagrilari() {
  return <ComingScreen title="Garson çağrıları" access="tableCalls" />;
}
