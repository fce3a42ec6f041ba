import { ComingScreen } from '@/shell/ComingScreen';

export default function IsletmeSayfasi() {
  return <ComingScreen title="İşletme" />;
}
