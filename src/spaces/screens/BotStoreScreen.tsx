import { ComingScreen } from '@/shell/ComingScreen';

export default function BotStoreScreen() {
  return <ComingScreen title="Botlar" />;
}
