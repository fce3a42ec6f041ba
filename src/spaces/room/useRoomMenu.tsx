import { router } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import type { SpaceMessage } from '@/api/records/spaces';
import { selectsBesideMenu } from '@/platform/browserTouch';
import { useBackFromHere } from '@/services/backNavigation';
import { removal } from '@/services/repeated';
import { copyAndTell } from '@/services/shareText';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { Copy, Flag, MessagesSquare, Trash2, UserX } from '@/ui/icons';
import { SpaceRoutes } from '../core/spaceRoutes';
import { type MenuRights, menuItems } from './menuRules';
import { react } from './messageChanges';
import { withoutMessage } from './roomAnswer';
import { changeViews, type RoomPlace, refetchRoom } from './roomData';

/** The first menu has to be gone before the second opens. */
const NEXT_MENU_MS = 260;

export const openThread = (message: SpaceMessage): void => router.push(SpaceRoutes.thread(message.room_id, message.id));

/** Gives the function that opens the menu of a message or clip. */
export function useRoomMenu(place: RoomPlace, spaceId: number, rights: MenuRights) {
  const { roomId } = place;
  const goBack = useBackFromHere();
  const refetch = () => refetchRoom(roomId);
  const { run: remove } = useChange({
    ...removal(({ id }: SpaceMessage) => getApi().spaces.deleteMessage(id)),
    done(_, { id }) {
      changeViews(roomId, (view) => withoutMessage(view, id));
      refetch();
    },
    // Its thread has gone with it.
    onScreen: (_, { id }) => id === place.root && goBack(),
    failure: 'Silinemedi',
  });
  const { run: ban } = useChange({
    ...removal((userId: number) => getApi().spaces.ban(spaceId, userId)),
    done: () => toast.success('Üye çıkarıldı'),
    failure: 'Çıkarılamadı',
  });
  const { run: report } = useChange({
    send: ({ id }: SpaceMessage) => getApi().spaces.report(id, 'abuse'),
    done: () => toast.success('Bildirildi', 'Topluluk yöneticileri inceleyecek.'),
    failure: 'Bildirilemedi',
  });

  const askToBan = ({ user }: SpaceMessage) => {
    if (!user) return;
    const ask = () =>
      actionSheet.show({
        title: `${user.name} çıkarılsın mı?`,
        message: 'Topluluğu artık göremez ve aynı davetle geri dönemez.',
        options: [{ label: 'Çıkar ve yasakla', icon: UserX, destructive: true, onPress: () => ban(user.id) }],
      });
    setTimeout(ask, NEXT_MENU_MS);
  };

  return (message: SpaceMessage) => {
    const { reactions, thread, remove: canRemove, ban: canBan, report: canReport } = menuItems(message, rights);
    const text = selectsBesideMenu ? null : message.body;
    const options: (ActionSheetOption | false)[] = [
      ...reactions.map((emoji) => ({
        label: `${emoji} Tepki ver`,
        onPress: () => void react(place, message, emoji, refetch),
      })),
      thread && {
        label: 'Alt konu aç',
        icon: MessagesSquare,
        onPress: () => openThread(message),
      },
      text ? { label: 'Kopyala', icon: Copy, onPress: () => void copyAndTell(text) } : false,
      canRemove && {
        label: 'Sil',
        icon: Trash2,
        destructive: true,
        onPress: () => remove(message),
      },
      canBan && {
        label: 'Üyeyi topluluktan çıkar',
        icon: UserX,
        destructive: true,
        onPress: () => askToBan(message),
      },
      canReport && {
        label: 'Bildir',
        icon: Flag,
        destructive: true,
        onPress: () => report(message),
      },
    ];
    actionSheet.show({ title: message.user?.name ?? 'Mesaj', options: options.filter((option) => option !== false) });
  };
}
