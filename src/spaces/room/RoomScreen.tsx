import { ComingScreen } from '@/ui/ComingScreen';

export default function RoomScreen() {
  return <ComingScreen title="Oda" />;
}
