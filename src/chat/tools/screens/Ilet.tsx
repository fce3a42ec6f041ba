/*
 * Renders ComingScreen with the title "İlet" and keeps no state.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Ilet() {
  return <ComingScreen title="İlet" />;
}
