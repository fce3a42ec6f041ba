import { ComingScreen } from '@/shell/ComingScreen';

export default function Sunucu() {
  return <ComingScreen title="Sunucu" />;
}
