import { ComingScreen } from '@/ui/ComingScreen';

export default function RoomsScreen() {
  return <ComingScreen title="Odalar" />;
}
