import { ComingScreen } from '@/ui/ComingScreen';

export default function EventScreen() {
  return <ComingScreen title="Buluşma" />;
}
