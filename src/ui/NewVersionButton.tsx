import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { openAddress } from '@/platform/links';
import { bundleUpdates } from '@/platform/updates';
import { Button } from './kit/Button';

/** Opens the download address of the server's configuration, else the server's update page. */
async function openNewVersion(server: string): Promise<void> {
  let url = `${server}/uygulama`;
  try {
    const download = (await getApi().config())?.app?.download_url;
    if (download && /^https?:\/\//i.test(download)) url = download;
  } catch {
    // Use the update page.
  }
  await openAddress(url);
}

/** Leads to a version that the server still takes. */
export function NewVersionButton() {
  const server = useSession((session) => session.server);
  return bundleUpdates.isPage ? (
    <Button title="Sayfayı yenile" variant="brand" onPress={bundleUpdates.restart} />
  ) : (
    <Button title="Yeni sürümü indir" variant="brand" onPress={() => openNewVersion(server).catch(() => {})} />
  );
}
