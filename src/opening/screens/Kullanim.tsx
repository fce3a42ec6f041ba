/*
 * Shows the shared `ComingScreen` under its own title, without back.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Kullanim() {
  return <ComingScreen title="Kullanım" back={false} />;
}
