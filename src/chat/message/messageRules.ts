import type { Attachment, AutoNote, Message, ReplyPreview } from '@/api/records/chat';
import { pageOnServer } from '@/api/serverNames';
import { plainText } from '@/chat/engine/messages/richText';

/** Colours of the senders' names in groups. */
const SENDER_COLORS = [
  '#c4b5fd',
  '#f0abfc',
  '#7dd3fc',
  '#6ee7b7',
  '#fcd34d',
  '#fca5a5',
  '#a5b4fc',
  '#5eead4',
  '#f9a8d4',
  '#bef264',
] as const;

export const senderColor = ({ user_id, user_mirelo }: Pick<Message, 'user_id' | 'user_mirelo'>): string =>
  SENDER_COLORS[user_mirelo ? 0 : Math.abs(user_id ?? 0) % SENDER_COLORS.length]!;

const PHOTO_MAX_HEIGHT = 340;

/** How high a photo's frame of this width is. It is known before the photo is there, so that the row keeps its height. */
export function photoHeight({ width, height }: Pick<Attachment, 'width' | 'height'>, frameWidth: number): number {
  const ratio = (width || 4) / (height || 3);
  return Math.min(PHOTO_MAX_HEIGHT, Math.round(frameWidth / Math.min(1.8, Math.max(0.5, ratio))));
}

export function quoteText({ deleted, type, body }: Pick<ReplyPreview, 'deleted' | 'type' | 'body'>): string {
  if (deleted) return 'Silinmiş mesaj';
  return type === 'sticker' ? 'Pemmo-san çıkartması' : plainText(body);
}

/** The server's page that an automatic line names, or null when the line offers none or it would lead elsewhere. */
export const autoLink = (server: string, auto: AutoNote | null): string | null =>
  auto?.url && auto.label ? pageOnServer(server, auto.url) : null;

/** The host that stands for a link whose site has no name. */
export const linkHost = (url: string): string => url.replace(/^https?:\/\//i, '').split('/')[0]!;

export const isEdited = ({ edited, edited_at }: Pick<Message, 'edited' | 'edited_at'>): boolean =>
  edited || Boolean(edited_at);
