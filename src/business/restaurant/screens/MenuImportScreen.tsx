/*
 * Shows `ComingScreen` titled "Menü kur", with `menuImport` as its access.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function MenuImportScreen() {
  return <ComingScreen title="Menü kur" access="menuImport" />;
}
