import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ShiftNotesScreen() {
  return <ComingScreen title="Vardiya notları" access="shiftNotes" />;
}
