/*
 * Renders the shared ComingScreen with its back option switched off.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Bugun() {
  return <ComingScreen title="Bugün" back={false} />;
}
