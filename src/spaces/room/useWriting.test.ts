import { act, renderHook } from '@testing-library/react';
import { RoomSender, senderFor } from './roomSender';
import { useWriting } from './useWriting';

const PLACE = { roomId: 5, root: null };

/** A room whose line is dead: `fail` ends the newest attempt at a text. */
function openRoom() {
  const attempts: { body: string; key: string; end: (error?: Error) => void }[] = [];
  const post = ({ body }: { body: string }, key: string) =>
    new Promise<void>((resolve, reject) => {
      attempts.push({ body, key, end: (error) => (error ? reject(error) : resolve()) });
    });
  jest.spyOn(RoomSender.prototype, 'post').mockImplementation(post);
  const open = () => renderHook(() => useWriting(sender));
  let sender = senderFor(PLACE);
  let { result, unmount } = open();
  const type = (text: string) => act(() => result.current.write(text));
  const send = () => act(async () => void result.current.submit());
  return {
    attempts,
    leave: () => unmount(),
    comeBack() {
      sender = senderFor(PLACE);
      ({ result, unmount } = open());
    },
    type,
    send,
    say: async (text: string) => {
      type(text);
      await send();
    },
    fail: (body: string) =>
      act(async () => attempts.findLast((one) => one.body === body)!.end(new Error('Bağlantı yok.'))),
    field: () => result.current.text,
  };
}

test('of several messages on a dead line none is lost, and they come back in their order', async () => {
  const { attempts, say, send, fail, field } = openRoom();
  for (const word of ['Bir', 'İki', 'Üç']) await say(word);
  for (const word of ['İki', 'Bir', 'Üç']) await fail(word);

  for (const word of ['Bir', 'İki', 'Üç']) {
    expect(field()).toBe(word);
    await send();
  }
  expect(field()).toBe('');
  const [first, ...rest] = attempts.filter(({ body }) => body === 'Bir');
  expect(rest).toEqual([expect.objectContaining({ key: first!.key })]);
});

test('what is being typed stays in the field, before what comes back', async () => {
  const { type, say, send, fail, field } = openRoom();
  await say('Bir');
  type('Yeni');
  await fail('Bir');
  expect(field()).toBe('Yeni');
  await send();
  expect(field()).toBe('Bir');
  type('');
  expect(field()).toBe('');
});

test('a message that fails after one has left the room is there when one comes back', async () => {
  const { say, fail, leave, comeBack, type, field } = openRoom();
  await say('Bir');
  type('Yarım');
  leave();
  await fail('Bir');
  comeBack();
  expect(field()).toBe('Yarım');
  type('');
  expect(field()).toBe('Bir');
  type('');
});

test('a voice message that fails after one has left the room waits there, until it is dropped', async () => {
  const recording = { uri: 'file:///ses.m4a', mime: 'audio/mp4', duration_ms: 4000 };
  let fail = (_: Error) => {};
  jest.spyOn(RoomSender.prototype, 'postVoice').mockReturnValue(
    new Promise((_, reject) => {
      fail = reject;
    }),
  );
  const open = () => renderHook(() => useWriting(senderFor(PLACE)));
  const sender = senderFor(PLACE);
  sender.write(() => [{ text: 'Yarım', key: 'a', turn: 1 }]);
  const { result, unmount } = open();
  const sent = result.current.sendVoice(recording);
  unmount();
  await act(async () => {
    fail(new Error('Bağlantı yok.'));
    await sent;
  });
  const back = open().result;
  expect(back.current.unsent).toBe(recording);
  act(() => back.current.clear());
  expect(back.current.unsent).toBeUndefined();
});
