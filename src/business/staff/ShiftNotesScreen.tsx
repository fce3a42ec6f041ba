import { ComingScreen } from '../core/ComingScreen';

export default function ShiftNotesScreen() {
  return <ComingScreen title="Vardiya notları" access="shiftNotes" />;
}
