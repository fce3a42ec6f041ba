/*
 * Draws the shared ComingScreen under the title for the user's badges.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function Rozetlerim() {
  return <ComingScreen title="Rozetlerim" />;
}
