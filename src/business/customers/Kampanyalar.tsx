import { ComingScreen } from '../core/ComingScreen';

export default function Kampanyalar() {
  return <ComingScreen title="Kampanyalar" access="campaigns" />;
}
