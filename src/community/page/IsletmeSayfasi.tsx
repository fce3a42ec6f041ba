import { ComingScreen } from '@/ui/ComingScreen';

export default function IsletmeSayfasi() {
  return <ComingScreen title="İşletme" />;
}
