import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Talepler() {
  return <ComingScreen title="Talepler" access="materialRequests" />;
}
