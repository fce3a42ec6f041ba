/*
 * Renders `ComingScreen` titled "Buluşma"; it reads no route parameters.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function EventScreen() {
  return <ComingScreen title="Buluşma" />;
}
