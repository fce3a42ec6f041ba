/*
 * Renders ComingScreen titled "Kampanyalar", with campaigns as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Kampanyalar() {
  return <ComingScreen title="Kampanyalar" access="campaigns" />;
}
