import type { BotFlow, BotFlowInput, Rsvp } from '@/api/records/spaces';
import { botRooms, draftedFlow, dryRun } from '@/demo/spaces/botCatalog';
import { SPACE_TEMPLATES } from '@/demo/spaces/spaceTemplates';
import { text } from '../chatAccess.ts';
import { type Call, type HttpCore, Refusal } from '../core.ts';
import { manages, type SpacePlace, type Spaces, type StoredEvent } from '../spaces.ts';
import { botStoreView, eventView, homeView, invitationView, roomMessages, spaceRow } from '../spaceViews.ts';
import { iso } from '../views.ts';
import type { Account } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

export const SPACES = '/community/spaces';

export const refused = (message: string): Refusal => new Refusal(422, message, 'validation_failed');

export function guardManager({ member }: SpacePlace): void {
  if (!manages(member)) throw new Refusal(403, 'Bunu yalnızca topluluğun yöneticileri yapabilir.', 'forbidden');
}

const textOrNull = (value: unknown) => text(value).trim() || null;

function nameOf(value: unknown): string {
  const name = text(value).trim();
  if (name.length < 3) throw refused('Topluluğun adı en az 3 harf olmalı.');
  return name.slice(0, 60);
}

export function addSpacesRoutes(core: HttpCore, spaces: Spaces, signed: Signed): void {
  const { world } = spaces;
  const route = (method: string, path: string, handler: (account: Account, call: Call) => unknown) =>
    core.route(
      method,
      SPACES + path,
      signed((call, account) => handler(account, call)),
    );
  /** Below one space, for its members only. */
  const inSpace = (method: string, path: string, handler: (place: SpacePlace, call: Call) => unknown) =>
    route(method, `/{}${path}`, (account, call) => handler(spaces.placeOf(account, Number(call.params[0])), call));
  const home = (place: SpacePlace) => homeView(spaces, place);

  route('GET', '', (account) => ({
    spaces: [...spaces.all.values()].flatMap((space) => {
      const member = space.members.get(account.id);
      return member ? [spaceRow(spaces, { account, space, member })] : [];
    }),
    templates: SPACE_TEMPLATES,
  }));
  route('POST', '', (account, { body }) => {
    const space = spaces.create(account, nameOf(body.name), text(body.template), textOrNull(body.about));
    return home(spaces.placeOf(account, space.id));
  });
  inSpace('GET', '', home);
  inSpace('PATCH', '', (place, { body }) => {
    guardManager(place);
    const { space } = place;
    if ('name' in body) space.name = nameOf(body.name);
    if ('about' in body) space.about = textOrNull(body.about);
    if ('color' in body) space.color = text(body.color);
    if (Array.isArray(body.rules)) space.rules = body.rules.map(text).filter(Boolean);
    return home(place);
  });
  inSpace('POST', '/summary-seen', ({ member }) => {
    member.summaryAt = world.tick();
  });

  // Members --------------------------------------------------------------------

  inSpace('DELETE', '/membership', ({ account, space, member }) => {
    if (member.role === 'owner') throw new Refusal(409, 'Kurucu topluluktan ayrılamaz.', 'conflict');
    space.members.delete(account.id);
  });
  /** A member whom the asking one may change: the owner anybody else, the other managers those who are none. */
  const memberBelow = (place: SpacePlace, call: Call) => {
    guardManager(place);
    const id = Number(call.params[1]);
    const member = place.space.members.get(id);
    if (!member) throw new Refusal(404, 'Üye bulunamadı.', 'not_found');
    if (member.role === 'owner' || (manages(member) && place.member.role !== 'owner'))
      throw new Refusal(403, 'Bu üyeyi değiştiremezsiniz.', 'forbidden');
    return { id, member };
  };
  inSpace('POST', '/members/{}/ban', (place, call) => {
    const { id } = memberBelow(place, call);
    place.space.members.delete(id);
    place.space.banned.add(id);
  });
  inSpace('POST', '/members/{}/role', (place, call) => {
    const { member } = memberBelow(place, call);
    const role = text(call.body.role);
    if (!['mod', 'supporter', 'member'].includes(role)) throw refused('Böyle bir rol yok.');
    member.role = role;
  });

  // Invitations ----------------------------------------------------------------

  inSpace('POST', '/invites', (place) => {
    const { code, expiresAt } = spaces.invite(place);
    return { code, url: `${core.url}/t/${code}`, expires_at: iso(expiresAt) };
  });
  route('GET', '/invite/{}', (account, { params }) => invitationView(spaces, account, params[0]!));
  route('GET', '/invite/{}/peek', (account, { params }) => {
    const { space } = spaces.invitedTo(account, params[0]!);
    const open = spaces.roomsOf(space).filter(({ role_only }) => !role_only);
    const room = open.find(({ messages_count }) => messages_count > 0) ?? open[0];
    if (!room) throw new Refusal(404, 'Oda bulunamadı.', 'not_found');
    const guest = { role: 'member', seenAt: 0, summaryAt: 0, read: new Map<number, number>() };
    const messages = roomMessages(spaces, { account, space, member: guest, room }).slice(-20);
    return {
      room: { name: room.name, format: room.format },
      messages: messages.map((message) => ({ ...message, can_delete: false, reactions: [] })),
    };
  });
  route('POST', '/invite/{}/join', (account, { params }) => {
    const { space } = spaces.invitedTo(account, params[0]!);
    spaces.join(space, account);
    return home(spaces.placeOf(account, space.id));
  });

  // Events ---------------------------------------------------------------------

  const inEvent = (
    method: string,
    path: string,
    handler: (place: SpacePlace, event: StoredEvent, call: Call) => void,
  ) =>
    route(method, `/events/{}${path}`, (account, call) => {
      const event = spaces.events.get(Number(call.params[0]));
      if (!event) throw new Refusal(404, 'Buluşma bulunamadı.', 'not_found');
      const place = spaces.placeOf(account, event.spaceId);
      handler(place, event, call);
      return { event: eventView(spaces, place, event) };
    });
  inSpace('POST', '/events', (place, { body }) => {
    guardManager(place);
    const title = text(body.title).trim();
    if (!title || Number.isNaN(Date.parse(text(body.starts_at)))) throw refused('Buluşmanın adını ve zamanını girin.');
    const event: StoredEvent = {
      id: world.nextId(),
      spaceId: place.space.id,
      hostId: place.account.id,
      title,
      starts_at: text(body.starts_at),
      ends_at: textOrNull(body.ends_at),
      place_name: textOrNull(body.place_name),
      place_detail: textOrNull(body.place_detail),
      note: textOrNull(body.note),
      capacity: Number(body.capacity) || null,
      answers: new Map(),
    };
    spaces.events.set(event.id, event);
    return { event: eventView(spaces, place, event) };
  });
  inEvent('GET', '', () => {});
  inEvent('POST', '/rsvp', ({ account }, { answers, capacity }, { body }) => {
    const status = text(body.status);
    if (!['going', 'maybe', 'no'].includes(status)) throw refused('Bir yanıt seçin.');
    const others = [...answers].filter(([id, answer]) => answer === 'going' && id !== account.id).length;
    if (status === 'going' && capacity && others >= capacity) throw new Refusal(409, 'Yer kalmadı.', 'conflict');
    answers.set(account.id, status as Rsvp);
  });

  // Bots -----------------------------------------------------------------------

  const store = (place: SpacePlace) => botStoreView(spaces, place);
  const flowOf = (id: number, body: Record<string, unknown>): BotFlow => {
    const { name, prompt, status, trigger, steps } = body as unknown as BotFlowInput;
    if (!Array.isArray(steps) || !steps.length) throw refused('Önce blok ekleyin.');
    return { id, name: text(name).trim() || 'Yeni bot', prompt: text(prompt), status, trigger, steps };
  };
  const roomsFor = ({ space }: SpacePlace) => botRooms(spaces.roomsOf(space));

  inSpace('GET', '/bots', store);
  inSpace('POST', '/bots', (place, { body }) => {
    guardManager(place);
    const { bots } = place.space;
    const type = text(body.type);
    if (!store(place).bots.some((bot) => bot.type === type)) throw new Refusal(404, 'Bot bulunamadı.', 'not_found');
    if (![...bots.values()].includes(type)) bots.set(world.nextId(), type);
    return store(place);
  });
  inSpace('POST', '/bots/draft', (place) => {
    guardManager(place);
    const rooms = roomsFor(place);
    return { flow: draftedFlow(rooms[0]?.id ?? 0), rooms };
  });
  inSpace('POST', '/bots/test', (place, { body }) => {
    guardManager(place);
    return { lines: dryRun(flowOf(0, body)) };
  });
  inSpace('POST', '/bots/custom', (place, { body }) => {
    guardManager(place);
    const bot = flowOf(world.nextId(), body);
    place.space.custom.unshift(bot);
    return { bot };
  });

  /** A bot of either kind, for the managers of its space. */
  const inBot = (method: string, handler: (place: SpacePlace, id: number, call: Call) => unknown) =>
    route(method, '/bots/{}', (account, call) => {
      const id = Number(call.params[0]);
      const space = [...spaces.all.values()].find(
        ({ bots, custom }) => bots.has(id) || custom.some((bot) => bot.id === id),
      );
      if (!space) throw new Refusal(404, 'Bot bulunamadı.', 'not_found');
      const place = spaces.placeOf(account, space.id);
      guardManager(place);
      return handler(place, id, call);
    });
  const ownBot = ({ space }: SpacePlace, id: number): BotFlow => {
    const bot = space.custom.find((one) => one.id === id);
    if (!bot) throw new Refusal(404, 'Bot bulunamadı.', 'not_found');
    return bot;
  };
  inBot('GET', (place, id) => ({ bot: ownBot(place, id), rooms: roomsFor(place), logs: [] }));
  inBot('PATCH', (place, id, { body }) => ({ bot: Object.assign(ownBot(place, id), flowOf(id, body)) }));
  inBot('DELETE', ({ space }, id) => {
    space.bots.delete(id);
    space.custom = space.custom.filter((bot) => bot.id !== id);
  });
}
