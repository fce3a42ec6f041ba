/*
 * Renders the shared ComingScreen with a title and no other props.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function IsletmeSec() {
  return <ComingScreen title="İşletme seç" />;
}
