import { router } from 'expo-router';
import type { ConversationKind } from '@/api/records/chat';
import type { NewMessage } from '@/chat/engine/realtime/newMessage';
import type { ToastSpec } from '@/services/toastStore';

type AvatarKind = NonNullable<ToastSpec['avatar']>['kind'];

const AVATAR_KINDS: Partial<Record<ConversationKind, AvatarKind>> = {
  support: 'support',
  direct: 'person',
  direct_x: 'person',
  announce: 'announce',
  branch: 'branch',
};

const isOneToOne = (kind: ConversationKind) => kind === 'direct' || kind === 'direct_x' || kind === 'support';

/** The notice of a new message; a tap opens its conversation. */
export function newMessageToast({ row, isMention }: NewMessage): ToastSpec {
  const { id, kind, title, preview, avatar, peer_id } = row;
  const heading = preview?.who && !isOneToOne(kind) ? `${preview.who} · ${title}` : title;
  return {
    kind: 'message',
    title: isMention ? `@ ${heading}` : heading,
    body: preview?.text,
    avatar: { uri: avatar, name: title, kind: AVATAR_KINDS[kind] ?? 'group', seed: peer_id ?? id },
    conversationId: id,
    onPress: () => router.push({ pathname: '/sohbet/[id]', params: { id: String(id) } }),
  };
}
