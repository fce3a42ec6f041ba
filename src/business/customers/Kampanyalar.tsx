import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Kampanyalar() {
  return <ComingScreen title="Kampanyalar" access="campaigns" />;
}
