import { ComingScreen } from '@/ui/ComingScreen';

export default function ProfilEkrani() {
  return <ComingScreen title="Profil" />;
}
