/*
 * Renders ComingScreen titled "Vardiya notu" and passes no access key.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function VardiyaNotu() {
  return <ComingScreen title="Vardiya notu" />;
}
