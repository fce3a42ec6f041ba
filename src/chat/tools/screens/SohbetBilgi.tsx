import { ComingScreen } from '@/shell/ComingScreen';

export default function SohbetBilgi() {
  return <ComingScreen title="Sohbet bilgisi" />;
}
