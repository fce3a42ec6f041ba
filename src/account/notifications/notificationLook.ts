/*
 * Maps a notification's type to an icon and a colour by trying a list of tests in order.
 */
import { ClipboardList, ConciergeBell, Info, type LucideIcon, PackageX, TriangleAlert } from '@/ui/icons';
import { colors } from '@/ui/theme';

export interface NotificationLook {
  icon: LucideIcon;
  color: string;
}

const WAITER_PINK = '#f472b6';

/** The first one that fits decides. */
const LOOKS: [fits: (type: string) => boolean, look: NotificationLook][] = [
  [(type) => type === 'stock' || type.includes('stok'), { icon: PackageX, color: colors.warning }],
  [(type) => type === 'material_request' || type.includes('malzeme'), { icon: ClipboardList, color: colors.info }],
  [(type) => type === 'waiter_call' || type.includes('garson'), { icon: ConciergeBell, color: WAITER_PINK }],
  [(type) => ['warning', 'danger', 'error'].includes(type), { icon: TriangleAlert, color: colors.danger }],
];

/**
 * A type that fits nothing gets the info icon in the brand colour. The tests look at upper and
 * lower case: 'kritik_stok' contains 'stok' and gets the package icon, 'Stok' falls through to the
 * default.
 */
export const notificationLook = (type: string): NotificationLook =>
  LOOKS.find(([fits]) => fits(type))?.[1] ?? { icon: Info, color: colors.brand };
