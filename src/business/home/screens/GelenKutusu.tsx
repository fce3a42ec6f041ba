/*
 * Renders the shared ComingScreen and passes it the access key 'inbox'.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function GelenKutusu() {
  return <ComingScreen title="Gelen kutusu" access="inbox" />;
}
