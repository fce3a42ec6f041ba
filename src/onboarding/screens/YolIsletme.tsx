import { ComingScreen } from '@/shell/ComingScreen';

export default function YolIsletme() {
  return <ComingScreen title="İşletme" />;
}
