import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Bugun() {
  return <ComingScreen title="Bugün" back={false} />;
}
