import { ComingScreen } from '@/business/kit/ComingScreen';

export default function WatchScreen() {
  return <ComingScreen title="Birlikte İzle" />;
}
