/*
 * Shows ComingScreen titled "Profil", whichever member was asked for.
 */
import { ComingScreen } from '@/business/kit/ComingScreen';

export default function ProfilEkrani() {
  return <ComingScreen title="Profil" />;
}
