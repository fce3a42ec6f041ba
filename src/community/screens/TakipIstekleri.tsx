/*
 * Shows ComingScreen titled "Takip istekleri" and fetches no requests.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function TakipIstekleri() {
  return <ComingScreen title="Takip istekleri" />;
}
