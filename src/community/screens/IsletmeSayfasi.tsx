/*
 * Renders ComingScreen with the title "İşletme" and fetches no data.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function IsletmeSayfasi() {
  return <ComingScreen title="İşletme" />;
}
