import { ComingScreen } from '@/shell/ComingScreen';

export default function YolBireysel() {
  return <ComingScreen title="Bireysel" />;
}
