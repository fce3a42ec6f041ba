import { ComingScreen } from '@/ui/ComingScreen';

export default function BotWorkshop() {
  return <ComingScreen title="Bot atölyesi" />;
}
