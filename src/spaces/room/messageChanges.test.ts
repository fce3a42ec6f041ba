/*
 * Checks which requests reach the server when reactions and votes on one message pile up. Only the
 * API is mocked: the line that sends requests in order is the real one, so what one test leaves in
 * it would reach the next.
 */
import type { SpaceMessage } from '@/api/records/spaces';
import { useSession } from '@/api/sessionStore';
import { forgetLines } from '@/services/sendInOrder';
import { react, vote } from './messageChanges';

/**
 * An answer that never comes keeps the line of message 9 busy.
 */
const never = () => new Promise(() => {});
const mockSpaces = { react: jest.fn(never), vote: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ spaces: mockSpaces }) }));

const place = { roomId: 4, root: null };
const message = { id: 9, reactions: [], poll: { my_vote: null } } as unknown as SpaceMessage;

test('a reaction that still waited when its writer signed out can be given by the next one', async () => {
  useSession.setState({ token: 'ilk' });
  void react(place, message, '👍');
  void react(place, message, '❤️');
  await useSession.getState().signOut();
  // So does the chat's engine.
  forgetLines();
  useSession.setState({ token: 'ikinci' });
  void react(place, message, '❤️');
  await new Promise((wake) => setTimeout(wake));
  expect(mockSpaces.react.mock.calls).toEqual([
    [9, '👍'],
    [9, '❤️'],
  ]);
});

test('of several votes in a row, the last one holds', async () => {
  // The unanswered reaction above still holds the line of message 9, which votes share.
  forgetLines();
  const answers: (() => void)[] = [];
  mockSpaces.vote.mockImplementation(
    (_id: number, option: number) =>
      new Promise((resolve) => answers.push(() => resolve({ message: { ...message, poll: { my_vote: option } } }))),
  );
  const voted = vote(place, message, 0);
  // While the first vote is unanswered, each wish replaces the one before, so 1 is never sent.
  for (const option of [0, 1, 2]) void vote(place, message, option);
  for (let i = 0; i < 2; i += 1) {
    await new Promise((wake) => setTimeout(wake));
    answers[i]!();
  }
  await voted;
  expect(mockSpaces.vote.mock.calls).toEqual([
    [9, 0],
    [9, 2],
  ]);
});
