/*
 * Hands the fixed title "Botlar" to the shared `ComingScreen`, without state.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function BotStoreScreen() {
  return <ComingScreen title="Botlar" />;
}
