/*
 * Renders ComingScreen titled "Mesajlar", with its back prop set to false.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Mesajlar() {
  return <ComingScreen title="Mesajlar" back={false} />;
}
