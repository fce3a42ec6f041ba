/** A message and everything it can hold. */

import {
  asBody,
  asFileName,
  asFlag,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  oneOf,
  or,
  orAbsent,
  orNull,
  type Read,
  type Reader,
  record,
  text,
  textOrNull,
} from './core';

/** The types that list previews and reply quotes know; polls and cards are given as "text". */
export type PreviewType = Exclude<MessageType, 'poll' | 'card'>;

/** Unknown types are shown as text. */
export const messageType = or(oneOf('text', 'sticker', 'image', 'voice', 'file', 'system', 'poll', 'card'), 'text');
export type MessageType = Read<typeof messageType>;

export const previewType = or(oneOf<PreviewType>('text', 'sticker', 'image', 'voice', 'file', 'system'), 'text');

export const callKind = or(oneOf('audio', 'video'), 'audio');
export type CallKind = Read<typeof callKind>;

const attachmentKind = oneOf('image', 'file', 'voice');
export type AttachmentKind = Read<typeof attachmentKind>;

export const attachment = record({
  /** 0 while the file is only on the phone. */
  id: number,
  kind: or(attachmentKind, 'file'),
  url: text,
  thumb: textOrNull,
  mime: text,
  size: number,
  /** Only for "file". */
  name: orNull(asFileName),
  width: numberOrNull,
  height: numberOrNull,
  duration_ms: numberOrNull,
  /** Voice messages: the bars to draw, 0 to 255. */
  waveform: orAbsent(asList(asNumber)),
});
export type Attachment = Read<typeof attachment>;

export const linkPreview = record({
  url: needed(asText),
  site: orAbsent(asText),
  title: orAbsent(asText),
  description: orAbsent(asText),
  image: orAbsent(asText),
  status: or(oneOf('pending', 'ready', 'failed'), 'ready'),
});
export type LinkPreview = Read<typeof linkPreview>;

const reply = record({
  id,
  user_id: numberOrNull,
  user_name: line,
  body: line,
  type: previewType,
  deleted: flag,
});
export type ReplyPreview = Read<typeof reply>;

const named = record({ id, name: line });

const chatPollOption = record({ id, text, votes: number, me: flag, voters: list(named) });
export type ChatPollOption = Read<typeof chatPollOption>;

const poll = record({
  id,
  question: line,
  multiple: flag,
  anonymous: flag,
  closed: flag,
  closed_at: textOrNull,
  can_close: flag,
  can_vote: flag,
  total_voters: number,
  /** Ids of the options that the user chose. */
  my_votes: list(asNumber),
  options: list(chatPollOption),
});
export type ChatPoll = Read<typeof poll>;

/** The business records that can be shared into a chat. */
export const cardKind = oneOf('material_request', 'stock', 'receipt', 'z_report', 'table_call', 'loyalty_customer');
export type CardKind = Read<typeof cardKind>;

const cardField = record({ label: line, value: text });
export type CardField = Read<typeof cardField>;

const cardStatus = record({
  key: text,
  label: line,
  /** "ok", "info", "warn" or "danger"; anything else is drawn in the muted colour. */
  tone: text,
});
export type CardStatus = Read<typeof cardStatus>;

/** A business record, or with the kind "post" a community post, shared into the chat. */
const card = record({
  /** Mostly a `CardKind` or "post"; a newer server may know more. */
  kind: needed(asText),
  ref_id: number,
  /** False when the record can no longer be shown; then only the title is given. */
  available: flag,
  title: line,
  subtitle: orAbsent(asText),
  status: orAbsent(cardStatus),
  fields: asList(cardField),
  /** "material_request", "z_report", "stock", "table_calls" or "loyalty"; anything else opens nothing. */
  screen: orAbsent(asText),
  /** Picture of a shared post. */
  thumb: orAbsent(asText),
});
export type MessageCard = Read<typeof card>;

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
  /** Why it failed, in words for its writer. It stays while the phone tries again by itself. */
  failure?: string;
  /** The file failed for a reason of its own, so those behind it do not wait for it. */
  alone?: boolean;
  /** The deleted message is fading out. */
  removing?: boolean;
}

const messageMention = record({
  id,
  /** Without "@". */
  username: line,
  name: line,
});
export type MessageMention = Read<typeof messageMention>;

const viewOnceState = record({ opened: flag, can_open: flag });
export type ViewOnceState = Read<typeof viewOnceState>;

/** A system line about a call. */
const callNote = record({
  kind: callKind,
  status: or(oneOf('ended', 'missed', 'cancelled', 'declined', 'failed', 'busy'), 'ended'),
  outgoing: flag,
});
export type CallNote = Read<typeof callNote>;

/** A system line made by the business system. */
const autoNote = record({
  /** "box" for a stock symbol; anything else draws an information symbol. */
  icon: text,
  /** A path on the server. */
  url: textOrNull,
  label: orAbsent(asText),
});
export type AutoNote = Read<typeof autoNote>;

const reaction = record({
  /** The emoji. */
  e: needed(asText),
  /** How many people reacted with it. */
  n: number,
  me: flag,
});
export type Reaction = Read<typeof reaction>;

const sentMessage = record({
  /** Grows with time within a conversation; negative while only the phone knows the message. */
  id,
  conversation_id: number,
  user_id: numberOrNull,
  user_name: line,
  user_avatar: textOrNull,
  /** The sender is staff of the product. */
  user_mirelo: flag,
  type: messageType,
  /** Text with markup, a sticker's key, or the caption of a photo or file. */
  body: orNull(asBody),
  deleted: flag,
  edited: flag,
  edited_at: orAbsent(asText),
  reply: orNull(reply),
  attachment: orNull(attachment),
  reactions: list(reaction),
  created_at: text,
  /** Null: not editable. */
  editable_until: textOrNull,
  /** The user may delete it for everyone. */
  can_delete: flag,
  auto: orNull(autoNote),
  call: orNull(callNote),
  client_uuid: orAbsent(asText),
  delivery: orAbsent(oneOf('sent', 'delivered', 'read')),
  silent: asFlag,
  view_once: orAbsent(viewOnceState),
  mentions: asList(messageMention),
  mention_all: asFlag,
  mentions_me: asFlag,
  link: orAbsent(linkPreview),
  expires_at: orAbsent(asText),
  pinned: asFlag,
  saved: asFlag,
  forwarded: asFlag,
  forwarded_many: asFlag,
  poll: orAbsent(poll),
  card: orAbsent(card),
});

export interface Message extends Read<typeof sentMessage>, LocalMessageFields {}

export const message: Reader<Message> = sentMessage;
