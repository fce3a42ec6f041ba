import { formatBytes, formatDate, formatDurationText } from '@/api/formatters';
import type { Attachment, MediaType, Message } from '@/api/records/chat';
import { plainText } from '@/chat/engine/messages/richText';

/** A photo that may be shown here: a one-time photo is seen in its conversation only. */
export const photoOf = ({ attachment, view_once }: Message): Attachment | null => (view_once ? null : attachment);

export interface MediaTexts {
  title: string;
  /** Who shared it, and when. */
  origin: string;
  /** What was written with it. */
  comment?: string;
}

/** The texts of a `MediaRow`. */
export function mediaTexts(tab: MediaType, message: Message): MediaTexts {
  const { attachment, link, user_name, body, created_at, view_once } = message;
  const on = ` · ${formatDate(created_at)}`;
  switch (tab) {
    case 'link':
      return {
        title: link?.title || link?.url || 'Bağlantı',
        origin: (link?.site || link?.url || '') + on,
        comment: body ? plainText(body) : undefined,
      };
    case 'file':
      return { title: attachment?.name || 'Belge', origin: `${formatBytes(attachment?.size)} · ${user_name}${on}` };
    case 'voice':
      return {
        title: `Sesli mesaj · ${formatDurationText((attachment?.duration_ms ?? 0) / 1000)}`,
        origin: user_name + on,
      };
    case 'photo':
      return { title: view_once ? 'Tek seferlik fotoğraf' : 'Fotoğraf', origin: user_name + on };
  }
}
