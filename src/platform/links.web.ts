/** Opens an address beside the app; rejects when the browser blocks the new tab. */
export async function openAddress(url: string): Promise<void> {
  const tab = window.open(url, '_blank');
  if (!tab) throw new Error('Bağlantı açılamadı');
  tab.opener = null;
}

export const hasAppSettings = false;
export const openAppSettings = (): boolean => false;
