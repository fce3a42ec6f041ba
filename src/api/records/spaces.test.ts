/*
 * Runs bot and room answers through their readers: entries of an unfamiliar type must survive
 * unchanged, while those without a text `type` are dropped or give way to a default.
 */
import { botAnswer, roomAnswer } from './spaces';

/** Readers change an answer in place. */
const asSent = <T>(value: T): T => JSON.parse(JSON.stringify(value));

test('what only a newer version knows of a bot is kept for the next save', () => {
  const bot = {
    ...{ id: 4, name: 'Karşılayan', prompt: '', status: 'active' },
    trigger: { type: 'leave', after: 2 },
    steps: [
      { type: 'wait', days: 3 },
      { type: 'kick', reason: 'sessiz' },
    ],
  };
  expect(botAnswer({ bot: asSent(bot) })).toEqual({ bot });
  // `{}` has no `type` and 'kick' is no record, so both steps go; the null trigger becomes join.
  expect(botAnswer({ bot: { ...bot, trigger: null, steps: [{}, 'kick'] } })).toMatchObject({
    bot: { trigger: { type: 'join' }, steps: [] },
  });
});

test('what only a newer version knows of a room is kept for the next save', () => {
  // `weather` is an unknown type; `rules` is a known one carrying an unknown field, `from`.
  const room = {
    ...{ id: 2, format: 'stage', color: 'violet', pattern: 'stars', reactions: [] },
    widgets: [
      { type: 'weather', city: 'Muğla' },
      { type: 'rules', title: 'Kurallar', from: 'bot' },
    ],
  };
  // Matched loosely because this room omits fields the reader knows, such as `space_id`.
  expect(roomAnswer({ room: asSent(room) })).toMatchObject({ room });
  expect(roomAnswer({ room: { ...room, format: null, widgets: [{}, 'rules'] } })).toMatchObject({
    room: { format: 'chat', widgets: [] },
  });
});
