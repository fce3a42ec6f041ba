/*
 * Renders the shared ComingScreen, titled 'Daha', with back set to false.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Islemler() {
  return <ComingScreen title="Daha" back={false} />;
}
