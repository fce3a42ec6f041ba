/*
 * Settings tab that draws the shared ComingScreen with back off.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function AyarlarTab() {
  return <ComingScreen title="Ayarlar" back={false} />;
}
