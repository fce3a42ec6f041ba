import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { shareText } from '@/services/shareText';
import { toast } from '@/services/toastStore';

/** Makes a new invitation and hands it to another app. Never fails: it tells what went wrong. */
export async function shareInvite(spaceId: number, name: string): Promise<void> {
  try {
    const { url } = await getApi().spaces.invite(spaceId);
    await shareText(`${name} topluluğuna katıl: ${url}`);
  } catch (error) {
    toast.error('Davet bağlantısı alınamadı', errorMessage(error));
  }
}
