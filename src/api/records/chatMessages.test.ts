import { message } from './chatMessages';

test('a card of a kind that only a newer server knows is shown all the same', () => {
  const card = { kind: 'reservation', ref_id: 3, available: true, title: '12 kişi, 19.30' };
  expect(message({ id: 9, type: 'card', card })).toMatchObject({ type: 'card', card });
});
