/** A message and everything it can hold. */

export type MessageType = 'text' | 'sticker' | 'image' | 'voice' | 'file' | 'system' | 'poll' | 'card';

/** The types that list previews and reply quotes know; polls and cards are given as "text". */
export type PreviewType = Exclude<MessageType, 'poll' | 'card'>;

export type AttachmentKind = 'image' | 'file' | 'voice';

export interface Attachment {
  /** 0 while the file is only on the phone. */
  id: number;
  kind: AttachmentKind;
  url: string;
  thumb: string | null;
  mime: string;
  size: number;
  /** Only for "file". */
  name: string | null;
  width: number | null;
  height: number | null;
  duration_ms: number | null;
  /** Voice messages: the bars to draw, 0 to 255. */
  waveform?: number[] | null;
}

export interface ReplyPreview {
  id: number;
  user_id: number | null;
  user_name: string;
  body: string;
  type: PreviewType;
  deleted: boolean;
}

export interface Reaction {
  /** The emoji. */
  e: string;
  /** How many people reacted with it. */
  n: number;
  me: boolean;
}

export interface MessageMention {
  id: number;
  /** Without "@". */
  username: string;
  name: string;
}

export interface ViewOnceState {
  opened: boolean;
  can_open: boolean;
}

export interface LinkPreview {
  url: string;
  site?: string | null;
  title?: string | null;
  description?: string | null;
  image?: string | null;
  status: 'pending' | 'ready' | 'failed';
}

export type CallKind = 'audio' | 'video';

/** A system line about a call. */
export interface CallNote {
  kind: CallKind;
  status: 'ended' | 'missed' | 'cancelled' | 'declined' | 'failed' | 'busy';
  outgoing: boolean;
}

/** A system line made by the business system. */
export interface AutoNote {
  /** "box" for a stock symbol; anything else draws an information symbol. */
  icon: string;
  /** A path on the server. */
  url: string | null;
  label?: string | null;
}

export interface ChatPollOption {
  id: number;
  text: string;
  votes: number;
  me: boolean;
  voters: { id: number; name: string }[];
}

export interface ChatPoll {
  id: number;
  question: string;
  multiple: boolean;
  anonymous: boolean;
  closed: boolean;
  closed_at: string | null;
  can_close: boolean;
  can_vote: boolean;
  total_voters: number;
  /** Ids of the options that the user chose. */
  my_votes: number[];
  options: ChatPollOption[];
}

/** The business records that can be shared into a chat. */
export type CardKind = 'material_request' | 'stock' | 'receipt' | 'z_report' | 'table_call' | 'loyalty_customer';

export interface CardStatus {
  key: string;
  label: string;
  /** "ok", "info", "warn" or "danger"; anything else is drawn in the muted colour. */
  tone: string;
}

export interface CardField {
  label: string;
  value: string;
}

/** A business record, or with the kind "post" a community post, shared into the chat. */
export interface MessageCard {
  /** Mostly a `CardKind` or "post"; a newer server may know more. */
  kind: string;
  ref_id: number;
  /** False when the record can no longer be shown; then only the title is given. */
  available: boolean;
  title: string;
  subtitle?: string | null;
  status?: CardStatus | null;
  fields?: CardField[];
  /** "material_request", "z_report", "stock", "table_calls" or "loyalty"; anything else opens nothing. */
  screen?: string | null;
  /** Picture of a shared post. */
  thumb?: string | null;
}

/** What the phone needs to send a text or a sticker, now or again after a failure. */
export interface SendInput {
  /** The key by which the server and the phone recognise one message sent twice. */
  client_id: string;
  body?: string;
  /** The sticker's key. */
  sticker?: string;
  reply_to_id?: number | null;
  /** When the user sent it. */
  client_sent_at?: string;
  silent?: boolean;
}

/** A photo, document or voice message on its way out. */
export interface OutgoingUpload {
  kind: AttachmentKind;
  uri: string;
  name: string;
  mime: string;
  size?: number | null;
  width?: number | null;
  height?: number | null;
  duration_ms?: number | null;
  /** The recorded levels. */
  waveform?: number[] | null;
  caption?: string | null;
  view_once?: boolean;
  silent?: boolean;
}

export interface UploadInput extends OutgoingUpload {
  client_id: string;
  reply_to_id?: number | null;
}

/** Fields that the phone adds to a message it holds; they are never sent. */
export interface LocalMessageFields {
  pending?: 'sending' | 'failed';
  client_id?: string;
  /** The file on the phone behind an uploaded attachment. */
  local_uri?: string;
  /** Upload progress from 0 to 1. */
  progress?: number;
  /** What is sent, and sent again after a failure. */
  retry?: SendInput | UploadInput;
  /** Only a tap sends it: the server did not want it, or nobody has told it to be sent yet. */
  refused?: boolean;
  /** Why it failed, in words for its writer. */
  failure?: string;
  /** The deleted message is fading out. */
  removing?: boolean;
}

export interface Message extends LocalMessageFields {
  /** Grows with time within a conversation; negative while only the phone knows the message. */
  id: number;
  conversation_id: number;
  user_id: number | null;
  user_name: string;
  user_avatar: string | null;
  /** The sender is staff of the product. */
  user_mirelo: boolean;
  type: MessageType;
  /** Text with markup, a sticker's key, or the caption of a photo or file. */
  body: string | null;
  deleted: boolean;
  edited: boolean;
  edited_at?: string | null;
  reply: ReplyPreview | null;
  attachment: Attachment | null;
  reactions: Reaction[];
  created_at: string;
  /** Null: not editable. */
  editable_until: string | null;
  /** The user may delete it for everyone. */
  can_delete: boolean;
  auto: AutoNote | null;
  call: CallNote | null;
  client_uuid?: string | null;
  delivery?: 'sent' | 'delivered' | 'read' | null;
  silent?: boolean;
  view_once?: ViewOnceState | null;
  mentions?: MessageMention[];
  mention_all?: boolean;
  mentions_me?: boolean;
  link?: LinkPreview | null;
  expires_at?: string | null;
  pinned?: boolean;
  saved?: boolean;
  forwarded?: boolean;
  forwarded_many?: boolean;
  poll?: ChatPoll | null;
  card?: MessageCard | null;
}
