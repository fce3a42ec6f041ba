/*
 * Hands the title "Bildir" to the shared ComingScreen, nothing more.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Bildir() {
  return <ComingScreen title="Bildir" />;
}
