import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { actionSheet } from '@/ui/actionSheets';
import { LogOut } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { unregisterPush } from './pushRegistration';

const ignore = () => {};

/** Asks first. The server hears of it while the token still counts; the phone signs out whatever it answers. */
export function logout(): void {
  actionSheet.show({
    title: 'Çıkış yapılsın mı?',
    message: 'Bu telefondaki oturum kapanır; bildirimler gelmez.',
    options: [
      {
        label: 'Çıkış yap',
        icon: <LogOut size={20} color={colors.danger} />,
        destructive: true,
        onPress: async () => {
          await unregisterPush().catch(ignore);
          await getApi().logout().catch(ignore);
          await useSession.getState().signOut();
        },
      },
    ],
  });
}
