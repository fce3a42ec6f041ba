import { getApi } from '@/api/apiFactory';
import { orToast } from '@/services/orToast';
import { shareText } from '@/services/shareText';

/** Makes a new invitation and hands it to another app. Never fails: it tells what went wrong. */
export async function shareInvite(spaceId: number, name: string): Promise<void> {
  const sharing = getApi()
    .spaces.invite(spaceId)
    .then(({ url }) => shareText(`${name} topluluğuna katıl: ${url}`));
  await orToast('Davet bağlantısı alınamadı', sharing);
}
