import { ComingScreen } from '@/ui/ComingScreen';

export default function BotStoreScreen() {
  return <ComingScreen title="Botlar" />;
}
