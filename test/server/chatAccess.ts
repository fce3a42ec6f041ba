import { type Call, type Handler, type HttpCore, Refusal } from './core.ts';
import type { Signed } from './routes/accountRoutes.ts';
import { conversationsOf, detailView, messageView, summaryView, visible } from './views.ts';
import type { Account, Conversation, Membership, StoredMessage, World } from './world.ts';

// What requests carry ------------------------------------------------------------

export const text = (value: unknown): string => (typeof value === 'string' ? value : '');
export const numbers = (value: unknown): number[] => (Array.isArray(value) ? value.map(Number) : []);
export const numberOf = (value: string | null): number | null => (value ? Number(value) : null);

/** One page of a list that is read from its newest item back. */
export function pageOf<T>(all: T[], idOf: (item: T) => number, before: number | null, size = 30) {
  const rest = before === null ? all : all.filter((item) => idOf(item) < before);
  const items = rest.slice(0, size);
  const last = items.at(-1);
  return { items, next_before: rest.length > size && last ? idOf(last) : null };
}

// Who may do what ----------------------------------------------------------------

/** A member in one conversation. */
export interface Place {
  account: Account;
  conversation: Conversation;
  membership: Membership;
}

/** What the routes of the chat share. */
export interface ChatAccess {
  core: HttpCore;
  world: World;
  signed: Signed;
  /** A handler below one conversation, for its members only. */
  inside(handler: (place: Place, call: Call) => unknown): Handler;
  /** The message that the address names. */
  target(place: Place, call: Call): StoredMessage;
  show(place: Place, message: StoredMessage): { message: unknown };
  /** The same for a message that others have to hear of again. */
  showChanged(place: Place, message: StoredMessage): { message: unknown };
  detail(place: Place): { conversation: unknown };
  /** Refuses those who may not write here. */
  guardPost(place: Place): void;
  /** A request sent again with the same key gives the message that the first one made. */
  sentBefore(place: Place, clientUuid: string): StoredMessage | undefined;
  /** All that one user can still read, newest first. */
  everyMessage(userId: number): { conversation: Conversation; message: StoredMessage }[];
  /** A conversation as lists of messages name it. */
  reference(conversation: Conversation, userId: number): { id: number; kind: string; title: string };
}

export function chatAccess(core: HttpCore, world: World, signed: Signed): ChatAccess {
  const show = ({ account, conversation }: Place, message: StoredMessage) => ({
    message: messageView(world, conversation, message, account.id),
  });
  return {
    core,
    world,
    signed,
    inside: (handler) =>
      signed((call, account) =>
        handler({ account, ...world.conversationOf(account.id, Number(call.params[0])) }, call),
      ),
    target: ({ conversation }, call) => world.messageOf(conversation, Number(call.params[1])),
    show,
    showChanged(place, message) {
      world.changeMessage(place.conversation, message);
      return show(place, message);
    },
    detail: ({ account, conversation }) => ({ conversation: detailView(world, conversation, account.id) }),
    guardPost({ account, conversation }) {
      if (!detailView(world, conversation, account.id).can_post)
        throw new Refusal(403, 'Bu sohbete yazamazsınız.', 'cannot_post');
    },
    sentBefore: ({ conversation, account }, uuid) =>
      uuid ? conversation.messages.find((one) => one.clientUuid === uuid && one.userId === account.id) : undefined,
    everyMessage: (userId) =>
      conversationsOf(world, userId)
        .flatMap((conversation) => {
          const membership = conversation.members.get(userId) as Membership;
          const now = world.tick();
          return conversation.messages
            .filter((one) => one.deletedAt === null && visible(one, userId, membership, now))
            .map((message) => ({ conversation, message }));
        })
        .sort((a, b) => b.message.id - a.message.id),
    reference(conversation, userId) {
      const { id, kind, title } = summaryView(world, conversation, userId);
      return { id, kind, title };
    },
  };
}
