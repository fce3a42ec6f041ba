import { ComingScreen } from '@/shell/ComingScreen';

export default function Hosgeldin() {
  return <ComingScreen title="Hoş geldin" />;
}
