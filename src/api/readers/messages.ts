/*
 * Reads a chat message with everything it can hold: attachment, reply, reactions, link, poll, card
 * and call note. The parts are built first and then nested in the message reader, which serves the
 * chat pages, the waiting answer and the lists of saved, mentioned and media messages. Several
 * type words have a fallback, so a message of a newer server can still be displayed in a simpler
 * form. This module takes nothing from the call or conversation readers, which import from it.
 */
import type {
  Attachment,
  AttachmentKind,
  AutoNote,
  CallKind,
  CallNote,
  CardField,
  CardStatus,
  ChatPoll,
  ChatPollOption,
  LinkPreview,
  LocalMessageFields,
  Message,
  MessageCard,
  MessageMention,
  MessageType,
  PreviewType,
  Reaction,
  ReplyPreview,
  ViewOnceState,
} from '../records/chatMessages';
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
  record,
  text,
  textOrNull,
} from './core';

/** Unknown types are shown as text. */
export const messageType = or(
  oneOf<MessageType>({ text: 1, sticker: 1, image: 1, voice: 1, file: 1, system: 1, poll: 1, card: 1 }),
  'text',
);

/**
 * Has no poll or card, unlike messageType: a poll keeps its type as a message but becomes text in
 * a list preview or a reply.
 */
export const previewType = or(
  oneOf<PreviewType>({ text: 1, sticker: 1, image: 1, voice: 1, file: 1, system: 1 }),
  'text',
);

/**
 * The call readers use it too, so an unknown kind is handled as audio in calls and in call notes
 * alike.
 */
export const callKind = or(oneOf<CallKind>({ audio: 1, video: 1 }), 'audio');

/**
 * An unknown kind becomes file, the most general form. The name may be null, and so may the width,
 * height and duration, so a layout needs a size of its own for images without one.
 */
export const attachment = record<Attachment>({
  id: number,
  kind: or(oneOf<AttachmentKind>({ image: 1, file: 1, voice: 1 }), 'file'),
  url: text,
  thumb: textOrNull,
  mime: text,
  size: number,
  name: orNull(asFileName),
  width: numberOrNull,
  height: numberOrNull,
  duration_ms: numberOrNull,
  waveform: orAbsent(asList(asNumber)),
});

/**
 * A missing or unknown status counts as ready, so a link is not left waiting for a preview. The
 * url is the one needed field, and a ready link may still lack title and image.
 */
export const linkPreview = record<LinkPreview>({
  url: needed(asText),
  site: orAbsent(asText),
  title: orAbsent(asText),
  description: orAbsent(asText),
  image: orAbsent(asText),
  status: or(oneOf<LinkPreview['status']>({ pending: 1, ready: 1, failed: 1 }), 'ready'),
});

/**
 * The body is a single line here, unlike the body of the message itself, and it does not carry the
 * attachment of the quoted message.
 */
const reply = record<ReplyPreview>({
  id,
  user_id: numberOrNull,
  user_name: line,
  body: line,
  type: previewType,
  deleted: flag,
});

/**
 * Has no fallback of its own. The call note in message adds ended for a status that is not in this
 * set.
 */
const callStatus = oneOf<CallNote['status']>({ ended: 1, missed: 1, cancelled: 1, declined: 1, failed: 1, busy: 1 });

const named = record<{ id: number; name: string }>({ id, name: line });

/**
 * With multiple set, one person can count in several options: two voters who both choose two
 * options give total_voters 2 but 4 votes. Shares worked out from total_voters can then add up to
 * more than 100 percent.
 */
const poll = record<ChatPoll>({
  id,
  question: line,
  multiple: flag,
  anonymous: flag,
  closed: flag,
  closed_at: textOrNull,
  can_close: flag,
  can_vote: flag,
  total_voters: number,
  my_votes: list(asNumber),
  options: list(record<ChatPollOption>({ id, text, votes: number, me: flag, voters: list(named) })),
});

/**
 * The kind is needed but may be any text, so code that draws cards must have a case for unknown
 * kinds. Field values are text, so they are for display and not for calculation.
 */
const card = record<MessageCard>({
  kind: needed(asText),
  ref_id: number,
  available: flag,
  title: line,
  subtitle: orAbsent(asText),
  status: orAbsent(record<CardStatus>({ key: text, label: line, tone: text })),
  fields: asList(record<CardField>({ label: line, value: text })),
  screen: orAbsent(asText),
  thumb: orAbsent(asText),
});

/** Without the fields that only the phone sets. */
export const message = record<Omit<Message, keyof LocalMessageFields>>({
  id,
  conversation_id: number,
  user_id: numberOrNull,
  user_name: line,
  user_avatar: textOrNull,
  user_mirelo: flag,
  type: messageType,
  body: orNull(asBody),
  deleted: flag,
  edited: flag,
  edited_at: orAbsent(asText),
  reply: orNull(reply),
  attachment: orNull(attachment),
  reactions: list(record<Reaction>({ e: needed(asText), n: number, me: flag })),
  created_at: text,
  editable_until: textOrNull,
  can_delete: flag,
  auto: orNull(record<AutoNote>({ icon: text, url: textOrNull, label: orAbsent(asText) })),
  call: orNull(record<CallNote>({ kind: callKind, status: or(callStatus, 'ended'), outgoing: flag })),
  client_uuid: orAbsent(asText),
  delivery: orAbsent(oneOf<NonNullable<Message['delivery']>>({ sent: 1, delivered: 1, read: 1 })),
  silent: asFlag,
  view_once: orAbsent(record<ViewOnceState>({ opened: flag, can_open: flag })),
  mentions: asList(record<MessageMention>({ id, username: line, name: line })),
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
