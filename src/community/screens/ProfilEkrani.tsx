import { ComingScreen } from '@/shell/ComingScreen';

export default function ProfilEkrani() {
  return <ComingScreen title="Profil" />;
}
