import { ComingScreen } from '@/shell/ComingScreen';

export default function InviteScreen() {
  return <ComingScreen title="Davet" />;
}
