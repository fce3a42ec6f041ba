import { ComingScreen } from '../core/ComingScreen';

export default function Talepler() {
  return <ComingScreen title="Talepler" access="materialRequests" />;
}
