import { ComingScreen } from '@/ui/ComingScreen';

export default function IsletmeSec() {
  return <ComingScreen title="İşletme seç" />;
}
