import { router } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import type { Person } from '@/api/records/people';
import { askToTalk } from '@/chat/engine/conversations/askToTalk';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { SendHorizontal } from '@/ui/icons';

const GREETING = 'Merhaba! Mirelo Topluluk’tan yazıyorum.';

/** Whether the screen where the user asked is still the one in front. On a slow line they may have gone elsewhere. */
type IsInFront = () => boolean;

function openChat(id: number, isInFront: IsInFront): void {
  if (isInFront()) router.push({ pathname: '/sohbet/[id]', params: { id: String(id) } });
}

async function sendRequest(userId: number, name: string, isInFront: IsInFront): Promise<void> {
  const asked = await orToast('Gönderilemedi', askToTalk(userId, GREETING));
  if (asked?.value.conversation) openChat(asked.value.conversation, isInFront);
  else if (asked) toast.success('İstek gönderildi', `${name} kabul edince yazışabilirsiniz.`);
}

/** Does what the two people's relation allows: opens their chat, offers a request, or tells why neither is possible. */
async function approach({ id, relation }: Person, name: string, isInFront: IsInFront): Promise<void> {
  const { state, conversation_id, blocked, can_request } = relation;
  if ((state === 'connected' || state === 'support') && conversation_id) openChat(conversation_id, isInFront);
  else if (state === 'colleague') openChat(await getApi().openDirect(id), isInFront);
  else if (state === 'incoming') router.push('/istekler');
  else if (state === 'requested')
    toast.info('İstek bekleniyor', `${name} mesaj isteğini kabul edince yazışabilirsiniz.`);
  else if (blocked)
    toast.info('Mesajlaşılamıyor', blocked === 'me' ? 'Bu kişiyi engelledin.' : 'Bu kişiyle mesajlaşamazsın.');
  else if (state !== 'none' || !can_request) toast.info('Mesaj isteği kapalı', `${name} şu an mesaj isteği almıyor.`);
  else
    actionSheet.show({
      title: `${name} ile yazış`,
      message: 'Henüz yazışmadınız. Bir mesaj isteği gönderilir; kabul edince sohbet açılır.',
      options: [
        { label: 'Mesaj isteği gönder', icon: SendHorizontal, onPress: () => void sendRequest(id, name, isInFront) },
      ],
    });
}

/** Opens or offers a chat with somebody of the community. Resolves when the user can go on. */
export async function messageUser(userId: number, name: string, isInFront: IsInFront): Promise<void> {
  const reaching = getApi()
    .person(userId)
    .then((person) => (isInFront() ? approach(person, name, isInFront) : undefined));
  await orToast('Açılamadı', reaching);
}
