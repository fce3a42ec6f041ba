import { ComingScreen } from '@/business/kit/ComingScreen';

export default function IsletmeSec() {
  return <ComingScreen title="İşletme seç" />;
}
