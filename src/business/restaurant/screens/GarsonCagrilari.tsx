/*
 * Shows `ComingScreen` titled "Garson çağrıları", with `tableCalls` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function GarsonCagrilari() {
  return <ComingScreen title="Garson çağrıları" access="tableCalls" />;
}
