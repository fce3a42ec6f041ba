import { ComingScreen } from '@/business/core/ComingScreen';

export default function MenuImportScreen() {
  return <ComingScreen title="Menü kur" access="menuImport" />;
}
