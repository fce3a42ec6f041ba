import { ComingScreen } from '@/shell/ComingScreen';

export default function RoomScreen() {
  return <ComingScreen title="Oda" />;
}
