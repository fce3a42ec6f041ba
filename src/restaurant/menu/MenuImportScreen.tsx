import { useState } from 'react';
import { View } from 'react-native';
import { ModuleGate } from '@/business/core/biz';
import { useBizAccess } from '@/business/core/bizHooks';
import { safeBack } from '@/services/backNavigation';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { Added } from './import/Added';
import { MOST_PAGES } from './import/importRules';
import { ReviewList } from './import/ReviewList';
import { Scanner } from './import/Scanner';
import { useMenuImport } from './import/useMenuImport';

/** Builds the menu from photos of a printed one. */
export default function MenuImportScreen() {
  const { menuImport } = useBizAccess();
  return (
    <View style={layout.screen}>
      {/* The camera has a way back of its own. */}
      {!menuImport && <Header title="Menüyü fotoğraftan kur" />}
      <ModuleGate allowed={(access) => access.menuImport}>
        <Importer />
      </ModuleGate>
    </View>
  );
}

function Importer() {
  const { photos, categories, setCategories, existing, added, reading, saving, canShoot, pick, save } = useMenuImport();
  const [reviewing, setReviewing] = useState(false);
  useLeaveGuard(categories.length > 0 && !added);
  if (added) return <Added added={added} />;
  if (reviewing) {
    return (
      <ReviewList
        categories={categories}
        existing={existing}
        saving={saving}
        onMore={(corrected) => {
          setCategories(corrected);
          setReviewing(false);
        }}
        onSave={save}
      />
    );
  }
  return (
    <Scanner
      photo={photos.at(-1)?.uri}
      page={Math.min(MOST_PAGES, photos.length + (reading ? 0 : 1))}
      reading={reading}
      cats={categories}
      canShoot={canShoot}
      onClose={safeBack}
      onShoot={() => pick(true)}
      onGallery={() => pick(false)}
      onCheck={() => setReviewing(true)}
    />
  );
}
