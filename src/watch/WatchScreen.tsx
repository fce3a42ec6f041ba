import { ComingScreen } from '@/ui/ComingScreen';

export default function WatchScreen() {
  return <ComingScreen title="Birlikte İzle" />;
}
