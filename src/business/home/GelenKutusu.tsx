import { ComingScreen } from '../core/ComingScreen';

export default function GelenKutusu() {
  return <ComingScreen title="Gelen kutusu" access="inbox" />;
}
