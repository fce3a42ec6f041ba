/*
 * Draws the shared ComingScreen under a title about finding users.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Destek() {
  return <ComingScreen title="Kullanıcı ara" />;
}
