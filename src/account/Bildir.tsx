/*
 * Renders the business kit's `ComingScreen` with "Bildir" as its title.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Bildir() {
  return <ComingScreen title="Bildir" />;
}
