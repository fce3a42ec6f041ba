import type { ListedRoom, Room, RoomView, SpacesApi } from '@/api/records/spaces';
import { newRoom, pinnedPolls, shownMessages } from './roomRules';
import { type SpaceWorld, takeId } from './SpaceWorld';
import { demoSpace } from './spaceSeeds';

/** The game night, where most people are and something is watched together. */
const BUSY_ROOM = 11;
const SUGGESTIONS = 15;
/** Kept for a role, and shown all the same. */
const SUPPORTERS = 16;

const TILES = ['#1e3a8a', '#4c1d95', '#831843'].map((color) => ({ url: '', color }));

const onAir: NonNullable<RoomView['voice']> = {
  call_id: 1,
  count: 3,
  people: [
    { id: 2, name: 'Umut', avatar: null, mic: true, cam: true },
    { id: 3, name: 'Defne', avatar: null, mic: false, cam: false },
    { id: 4, name: 'Cem', avatar: null, mic: true, cam: false },
  ],
};

export function roomOperations(world: SpaceWorld) {
  const listed = (room: Room): ListedRoom => ({
    ...room,
    new_count: room.id === SUGGESTIONS ? 5 : 0,
    ...(room.format === 'gallery' && { thumbs: TILES }),
    ...(room.format === 'board' && { next: { at: world.inMinutes(4 * 60), title: 'bu akşam yayın' } }),
  });
  const change = (id: number, changes: Partial<Room>) =>
    world.answer(0, () => ({ room: Object.assign(world.roomOf(id), changes) }));

  return {
    rooms: () =>
      world.answer(150, () => ({
        can_manage: true,
        rooms: world.rooms.filter(({ id, role_only }) => !role_only || id === SUPPORTERS).map(listed),
      })),
    createRoom: (_space, { name, section = 'Sohbet', format = 'chat', color = 'violet' }) =>
      world.answer(0, () => {
        const room = newRoom({
          ...{ id: takeId(), space_id: 1, name, section, format, color },
          last_message_at: world.inMinutes(-30),
        });
        world.rooms.push(room);
        return { room };
      }),
    room: (id, query = {}) =>
      world.answer(200, () => {
        const room = world.roomOf(id);
        const { name } = demoSpace();
        return {
          room: { ...room, can_post: !room.post_role, can_manage: true },
          space: { id: 1, name },
          here_count: id === BUSY_ROOM ? 48 : 12,
          ...shownMessages(world.messages, room, query),
          polls: pinnedPolls([...world.polls, ...world.messages], room),
          has_more: false,
          voice: room.format === 'voice' ? onAir : null,
          watch:
            id === BUSY_ROOM
              ? { title: 'Dünkü yayının en iyi anları', provider: 'youtube' as const, viewers: 7 }
              : null,
        };
      }),
    updateRoom: change,
    deleteRoom: async (id) => {
      world.rooms = world.rooms.filter((room) => room.id !== id);
    },
    // The demo keeps no pictures.
    setCover: (id) => change(id, { cover: null }),
    removeCover: (id) => change(id, { cover: null }),
    read: async () => {},
  } satisfies Partial<SpacesApi>;
}
