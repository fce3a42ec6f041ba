/*
 * Shows the shared ComingScreen titled Kullanım, with `back` set to false.
 */
import { ComingScreen } from '@/ui/ComingScreen';

export default function Kullanim() {
  return <ComingScreen title="Kullanım" back={false} />;
}
