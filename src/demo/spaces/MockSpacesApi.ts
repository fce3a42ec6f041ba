import { PRODUCT_SITE } from '@/api/appConfig';
import type { Rsvp, SpaceEvent, SpaceEventInput, SpacesApi } from '@/api/records/spaces';
import { invalid } from '../answering';
import { botOperations } from './botOperations';
import { messageOperations } from './messageOperations';
import { roomOperations } from './roomOperations';
import { SpaceWorld, takeId } from './SpaceWorld';
import { demoHome, demoInvitation, demoSpace } from './spaceSeeds';
import { SPACE_TEMPLATES } from './spaceTemplates';

const INVITE_MINUTES = 30 * 24 * 60;

/** There is one space, and whoever asks for another gets this one. */
function homeOperations(world: SpaceWorld) {
  const home = () => demoHome(world.inMinutes, world.event);
  const nothing = async () => {};
  return {
    list: () =>
      world.answer(150, () => {
        const { id, code, name, initials, color, members_count, role } = demoSpace();
        return {
          spaces: [{ id, code, name, initials, color, members_count, role, active: true }],
          templates: [...SPACE_TEMPLATES],
        };
      }),
    create: (name, template) =>
      world.answer(400, () => {
        const trimmed = name.trim();
        if (trimmed.length < 3) throw invalid('Topluluğun adı en az 3 harf olmalı.');
        const own = { name: trimmed, template, role: 'owner', can_manage: true, members_count: 1, here_count: 1 };
        return { ...home(), summary: null, now: [], today: [], hot: [], space: { ...demoSpace(), ...own } };
      }),
    home: () => world.answer(200, home),
    update: () => world.answer(0, home),
    summarySeen: nothing,
    leave: nothing,
    ban: nothing,
    setRole: nothing,

    invite: () =>
      world.answer(0, () => {
        const { code } = demoSpace();
        return { code, url: `${PRODUCT_SITE}/t/${code}`, expires_at: world.inMinutes(INVITE_MINUTES) };
      }),
    invitePreview: (code) => world.answer(200, () => demoInvitation(code)),
    invitePeek: () =>
      world.answer(200, () => ({
        room: { name: 'Oyun gecesi', format: 'chat' as const },
        messages: world.messages
          .filter(({ room_id }) => room_id === 11)
          .map((message) => ({ ...message, can_delete: false, reactions: [] })),
      })),
    join: () => world.answer(300, home),
  } satisfies Partial<SpacesApi>;
}

const newEvent = (like: SpaceEvent, input: SpaceEventInput): SpaceEvent => ({
  ...like,
  ...input,
  id: takeId(),
  ends_at: input.ends_at ?? null,
  capacity: input.capacity ?? null,
  place_name: input.place_name ?? null,
  place_detail: input.place_detail ?? null,
  note: input.note ?? null,
  going_count: 0,
  maybe_count: 0,
  my_rsvp: null,
  going: [],
});

function answerEvent(event: SpaceEvent, status: Rsvp): void {
  const count = (answer: Rsvp | null, by: number) => {
    if (answer === 'going') event.going_count += by;
    if (answer === 'maybe') event.maybe_count += by;
  };
  count(event.my_rsvp, -1);
  count(status, 1);
  event.my_rsvp = status;
}

const eventOperations = (world: SpaceWorld): Pick<SpacesApi, 'createEvent' | 'event' | 'rsvp'> => ({
  createEvent: (_space, input) => world.answer(0, () => ({ event: newEvent(world.event, input) })),
  event: () => world.answer(150, () => ({ event: world.event })),
  rsvp: (_event, status) =>
    world.answer(0, () => {
      answerEvent(world.event, status);
      return { event: world.event };
    }),
});

const allOperations = (world: SpaceWorld): SpacesApi => ({
  ...homeOperations(world),
  ...eventOperations(world),
  ...roomOperations(world),
  ...messageOperations(world),
  ...botOperations(world),
});

/** Lets the class below have the operations that its constructor puts together. */
const WithOperations = class {} as new () => SpacesApi;

/** The demo's spaces. */
export class MockSpacesApi extends WithOperations {
  constructor(now = () => Date.now()) {
    super();
    Object.assign(this, allOperations(new SpaceWorld(now)));
  }
}
