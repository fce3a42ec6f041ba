/*
 * Renders ComingScreen titled "Vardiya notları", with shiftNotes as its access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function ShiftNotesScreen() {
  return <ComingScreen title="Vardiya notları" access="shiftNotes" />;
}
