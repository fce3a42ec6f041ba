import { botAnswer } from './spaces';

test('what only a newer version knows of a bot is kept for the next save', () => {
  const bot = {
    ...{ id: 4, name: 'Karşılayan', prompt: '', status: 'active' },
    trigger: { type: 'leave', after: 2 },
    steps: [
      { type: 'wait', days: 3 },
      { type: 'kick', reason: 'sessiz' },
    ],
  };
  expect(botAnswer({ bot })).toEqual({ bot });
  expect(botAnswer({ bot: { ...bot, trigger: null, steps: [{}, 'kick'] } })).toMatchObject({
    bot: { trigger: { type: 'join' }, steps: [] },
  });
});
