/*
 * Renders ComingScreen titled "Bildirimler" and fetches no notifications.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ToplulukBildirimleri() {
  return <ComingScreen title="Bildirimler" />;
}
