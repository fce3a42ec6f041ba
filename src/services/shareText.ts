import { copyText } from '@/platform/clipboard';
import { shareText as share } from '@/platform/share';
import { toast } from './toastStore';

/** Hands a text to another app, or says that it was copied where apps cannot be reached. */
export async function shareText(text: string, title?: string): Promise<void> {
  if ((await share(text, title)) === 'copied') toast.success('Kopyalandı', 'Bir mesaja yapıştırabilirsiniz.');
}

/** Copies a text, and says whether it worked. */
export async function copyAndTell(text: string): Promise<void> {
  if (await copyText(text)) toast.success('Kopyalandı');
  else toast.error('Kopyalanamadı');
}
