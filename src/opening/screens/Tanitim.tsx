/*
 * Shows the shared `ComingScreen` under its own title, without back.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Tanitim() {
  return <ComingScreen title="Tanıtım" back={false} />;
}
