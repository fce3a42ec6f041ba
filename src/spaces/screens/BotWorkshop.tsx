import { ComingScreen } from '@/shell/ComingScreen';

export default function BotWorkshop() {
  return <ComingScreen title="Bot atölyesi" />;
}
