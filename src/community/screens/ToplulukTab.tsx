/*
 * Shows ComingScreen titled "Topluluk", with its back prop set to false.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ToplulukTab() {
  return <ComingScreen title="Topluluk" back={false} />;
}
