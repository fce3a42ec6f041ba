import { router } from 'expo-router';
import type { MenuImportResult } from '@/api/records/restaurant';
import { ROUTES } from '@/business/core/bizRoutes';
import { CircleCheckBig } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Button, EmptyState } from '@/ui/uiKit';

const EVERYWHERE = 'Kasada, garson modunda ve QR menüde hemen görünür.';

/** What has joined the menu. */
export const Added = ({ added: { categories, items } }: { added: MenuImportResult['added'] }) => (
  <EmptyState
    icon={<CircleCheckBig size={34} color={colors.success} />}
    title={`${items} ürün menüye eklendi`}
    text={categories ? `${categories} yeni kategori açıldı. ${EVERYWHERE}` : EVERYWHERE}
    // The menu screen, from which most imports begin, is not opened a second time.
    action={<Button title="Menüye git" onPress={() => router.dismissTo(ROUTES.menu)} />}
  />
);
