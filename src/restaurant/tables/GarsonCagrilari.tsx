import { ComingScreen } from '@/business/kit/ComingScreen';

export default function GarsonCagrilari() {
  return <ComingScreen title="Garson çağrıları" access="tableCalls" />;
}
