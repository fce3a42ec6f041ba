import { ComingScreen } from '../core/ComingScreen';

export default function YeniTalep() {
  return <ComingScreen title="Yeni talep" access="mrCreate" />;
}
