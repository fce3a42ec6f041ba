/*
 * Registers the routes for finding people and opening conversations with them: direct, group, self
 * and support talks, contact requests and blocks. Most openers look for an existing conversation
 * first and create one just when none is found. A contact request starts as `pending` and leaves
 * that state by being accepted, declined or withdrawn; accepting it is what opens a direct
 * conversation between tenants. Changes to a request wake both sides through `tell`.
 */
import { searchKey } from '@/api/formatters';
import { type HttpCore, Refusal } from '../core.ts';
import { directBetween, iso, openRequests, personBase, personView } from '../views.ts';
import type { Account, ContactRequest, World } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

/**
 * Anything but a string becomes an empty string, so callers can trim or test the result without a
 * type check.
 */
const text = (value: unknown): string => (typeof value === 'string' ? value : '');

export function addPeopleRoutes(core: HttpCore, world: World, signed: Signed): void {
  // Reuses the pair's conversation if there is one. The kind is `direct` just for two accounts of
  // the same tenant; two accounts that both have a null tenant get `direct_x`, which is why null
  // is tested separately.
  const direct = (a: Account, b: Account) => {
    const known = directBetween(world, a.id, b.id);
    if (known) return known;
    const kind = a.tenant !== null && a.tenant === b.tenant ? 'direct' : 'direct_x';
    return world.addConversation(kind, '', a.id, [a.id, b.id]);
  };
  // Finds a request just while it is pending and the given user stands on the given side of it. An
  // answered request, someone else's request and an unknown id therefore all end in the same 404.
  // Answering uses `to`, withdrawing uses `from`.
  const request = (id: number, field: 'from' | 'to', userId: number): ContactRequest => {
    const found = world.requests.find((one) => one.id === id && one[field] === userId && one.status === 'pending');
    if (!found) throw new Refusal(404, 'İstek bulunamadı.');
    return found;
  };
  // Both are woken because a request shows up in one person's incoming list and the other's
  // outgoing list.
  const tell = (one: ContactRequest) => {
    world.wake(one.from);
    world.wake(one.to);
  };

  // An account without a tenant gets an empty list. Without the null test it would match every
  // other account that has no tenant.
  core.route(
    'GET',
    '/chat/team',
    signed((_call, account) => ({
      people: [...world.accounts.values()]
        .filter((one) => account.tenant !== null && one.tenant === account.tenant && one !== account)
        .map((one) => {
          const { id, name, role, branch, handle, avatar } = personBase(account, one);
          return { id, name, role, branch, handle, avatar };
        }),
    })),
  );
  core.route(
    'GET',
    '/chat/people',
    signed(({ query }, account) => {
      // The search matches the start of the username and needs at least two characters, so `a`
      // finds nobody. Just the query is lower-cased, so the match counts on usernames being stored
      // in lower case.
      const q = (query.get('q') ?? '').toLowerCase();
      return {
        results: [...world.accounts.values()]
          .filter((one) => one !== account && q.length > 1 && one.username.startsWith(q))
          .map((one) => personView(world, account, one)),
      };
    }),
  );
  core.route(
    'GET',
    '/chat/people/{}',
    signed(({ params }, account) => ({ person: personView(world, account, world.account(Number(params[0]))) })),
  );
  core.route(
    'POST',
    '/chat/direct',
    signed(({ body }, account) => {
      const other = world.account(Number(body.user_id));
      // Between different tenants the first contact needs an accepted request; once a direct
      // conversation exists, this route simply returns it. The code `request_needed` lets the
      // client tell this refusal from others.
      if (account.tenant !== other.tenant && !directBetween(world, account.id, other.id))
        throw new Refusal(403, 'Önce mesaj isteği göndermelisiniz.', 'request_needed');
      return { id: direct(account, other).id };
    }),
  );
  core.route(
    'POST',
    '/chat/groups',
    signed(({ body }, account) => {
      // A missing or malformed member list gives a group with just its creator, who is put in
      // front of the others.
      const members = Array.isArray(body.members) ? body.members.map(Number) : [];
      const kind = account.tenant === null ? 'group_x' : 'group';
      const group = world.addConversation(kind, text(body.name).trim(), account.id, [account.id, ...members]);
      // The group opens with a system message, which has no sender, hence the null user.
      world.addMessage(group, { type: 'system', userId: null, body: `${account.name} grubu kurdu` });
      return { id: group.id };
    }),
  );
  core.route(
    'POST',
    '/chat/self',
    signed((_call, account) => {
      // Looks for the account's own note conversation first, so repeated calls return the same id.
      const known = [...world.conversations.values()].find((one) => one.kind === 'self' && one.members.has(account.id));
      return { id: (known ?? world.addConversation('self', 'Kendime not', account.id, [account.id])).id };
    }),
  );

  const supportOf = (id: number) =>
    [...world.conversations.values()].find((one) => one.kind === 'support' && one.members.has(id));
  core.route(
    'POST',
    '/chat/support',
    signed(({ body }, account) => {
      // The platform's own people say whom they write to.
      const person = account.role === 'super-admin' ? world.account(Number(body.user_id)) : account;
      // For an ordinary account `person` and `account` are the same, so the talk is looked up and
      // created under its own id. A `super-admin` opens the talk of the person named in the body.
      const talk =
        supportOf(person.id) ?? world.addConversation('support', 'Mirelo Destek', null, [person.id, account.id]);
      // Needed when staff open a talk that already existed without them; a newly created one has
      // both ids from the start.
      if (!talk.members.has(account.id)) world.join(talk, account.id);
      return { id: talk.id };
    }),
  );
  core.route(
    'GET',
    '/chat/support/search',
    signed(({ query }, account) => {
      if (account.role !== 'super-admin') throw new Refusal(403, 'Bu işlem için yetkiniz yok.', 'forbidden');
      // Query and account text both pass through `searchKey`, so they are compared in the same
      // form. Accounts without a tenant are left out of the results.
      const words = searchKey(query.get('q') ?? '');
      const found = [...world.accounts.values()].filter(
        (one) => one.tenant !== null && searchKey(`${one.name} ${one.username} ${one.email}`).includes(words),
      );
      // `role` has to follow the spread, because it replaces the role from `personBase` with the
      // person's job, or null when that is empty.
      return {
        results: found.map((one) => ({
          ...personBase(account, one),
          role: one.job || null,
          business_active: true,
          conversation_id: supportOf(one.id)?.id ?? null,
        })),
      };
    }),
  );

  core.route(
    'GET',
    '/chat/requests',
    signed((_call, account) => {
      // `other` is the person at the far end: the sender for incoming requests, the receiver for
      // outgoing ones.
      const view = (one: ContactRequest, other: number) => ({
        id: one.id,
        message: one.message,
        created_at: iso(one.createdAt),
        status: one.status,
        user: personBase(account, world.account(other)),
      });
      const open = world.requests.filter((one) => one.status === 'pending');
      return {
        incoming: open.filter((one) => one.to === account.id).map((one) => view(one, one.from)),
        outgoing: open.filter((one) => one.from === account.id).map((one) => view(one, one.to)),
        total: openRequests(world, account.id),
      };
    }),
  );
  // Marks the request, opens or reuses the direct conversation and posts the request's message
  // there as a text from the person who asked. Both the accept route and a crossing request end
  // here, so they leave the same result.
  const accept = (one: ContactRequest) => {
    one.status = 'accepted';
    const conversation = direct(world.account(one.from), world.account(one.to));
    if (one.message) world.addMessage(conversation, { type: 'text', userId: one.from, body: one.message });
    tell(one);
    return conversation.id;
  };
  core.route(
    'POST',
    '/chat/requests',
    signed(({ body }, account) => {
      const other = world.account(Number(body.user_id));
      // The order of checks matters: a block refuses even if the two already share a conversation.
      // After that an existing conversation is returned, and just then are pending requests
      // considered.
      if (other.blocked.has(account.id)) throw new Refusal(403, 'Bu kişiye istek gönderemezsiniz.');
      const known = directBetween(world, account.id, other.id);
      if (known) return { state: 'connected', conversation_id: known.id };
      // Two people who ask each other want the same.
      const theirs = world.requests.find(
        (one) => one.from === other.id && one.to === account.id && one.status === 'pending',
      );
      // If B has already asked A, A's request accepts B's instead of adding a second one, and A
      // gets the conversation id at once.
      if (theirs) return { state: 'connected', conversation_id: accept(theirs) };
      const made: ContactRequest = {
        id: world.nextId(),
        from: account.id,
        to: other.id,
        message: text(body.message) || null,
        createdAt: world.tick(),
        status: 'pending',
      };
      world.requests.push(made);
      tell(made);
      return { state: 'requested', request_id: made.id };
    }),
  );
  core.route(
    'POST',
    '/chat/requests/{}/accept',
    signed(({ params }, account) => ({ conversation_id: accept(request(Number(params[0]), 'to', account.id)) })),
  );
  // Registers the decline and the block route from one body. Both leave the status `declined`, so
  // the request itself does not show that a block was added.
  for (const blocks of [false, true]) {
    core.route(
      'POST',
      `/chat/requests/{}/${blocks ? 'block' : 'decline'}`,
      signed(({ params }, account) => {
        const one = request(Number(params[0]), 'to', account.id);
        one.status = 'declined';
        if (blocks) account.blocked.add(one.from);
        tell(one);
      }),
    );
  }
  core.route(
    'DELETE',
    '/chat/requests/{}',
    signed(({ params }, account) => {
      const one = request(Number(params[0]), 'from', account.id);
      one.status = 'withdrawn';
      tell(one);
    }),
  );

  // The block is kept just on the account that sets it, so the other side's own set stays as it
  // is. A direct conversation the two share is touched too, whether the block is set or lifted.
  const setBlocked = (account: Account, id: number, blocked: boolean) => {
    if (blocked) account.blocked.add(id);
    else account.blocked.delete(id);
    const shared = directBetween(world, account.id, id);
    if (shared) world.touch(shared);
  };
  core.route(
    'POST',
    '/chat/blocks',
    signed(({ body }, account) => setBlocked(account, Number(body.user_id), true)),
  );
  core.route(
    'DELETE',
    '/chat/blocks/{}',
    signed(({ params }, account) => setBlocked(account, Number(params[0]), false)),
  );
}
