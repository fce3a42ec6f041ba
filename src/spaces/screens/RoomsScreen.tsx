import { ComingScreen } from '@/shell/ComingScreen';

export default function RoomsScreen() {
  return <ComingScreen title="Odalar" />;
}
