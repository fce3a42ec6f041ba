import { ComingScreen } from '@/business/kit/ComingScreen';

export default function Profil() {
  return <ComingScreen title="Profil" />;
}
