import { ComingScreen } from '@/ui/ComingScreen';

export default function InviteScreen() {
  return <ComingScreen title="Davet" />;
}
