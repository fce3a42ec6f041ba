import { ComingScreen } from '@/shell/ComingScreen';

export default function EventScreen() {
  return <ComingScreen title="Buluşma" />;
}
