import { ComingScreen } from '@/business/kit/ComingScreen';

export default function MenuImportScreen() {
  return <ComingScreen title="Menü kur" access="menuImport" />;
}
