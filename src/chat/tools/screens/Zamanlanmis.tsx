/*
 * Renders ComingScreen with the title "Zamanlanmış mesajlar", keeping no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Zamanlanmis() {
  return <ComingScreen title="Zamanlanmış mesajlar" />;
}
