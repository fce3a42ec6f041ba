/*
 * Renders only the shared `ComingScreen`, under the title "Bot atölyesi".
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function BotWorkshop() {
  return <ComingScreen title="Bot atölyesi" />;
}
