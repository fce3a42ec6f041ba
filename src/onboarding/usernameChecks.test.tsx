/*
 * Tests the username checks of the account field and of the sign-up hook on a fake clock. Both API
 * entries lead to the same mockAsk, so a test queues its answers there, in the order in which the
 * calls will come, and then moves time on with `wait`.
 */
import { act, render, renderHook, screen } from '@testing-library/react';
import { UsernameField } from '@/account/core/UsernameField';
import { useSignupUsername } from './useSignupUsername';

/**
 * Jest lifts jest.mock above the imports and lets its factory mention outer variables only when
 * their names begin with "mock". The variable is read when an API is asked for, by which time it
 * has its value.
 */
const mockAsk = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ checkUsername: mockAsk }),
  apiFor: () => ({ signupUsernameCheck: mockAsk }),
}));

beforeEach(() => {
  jest.useFakeTimers();
  mockAsk.mockReset();
});

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const answerIn = (ms: number, answer: object) =>
  mockAsk.mockImplementationOnce(() => new Promise((done) => setTimeout(done, ms, answer)));

// The three quick names pass without time between them, so only the last is asked for. Its refusal
// takes 1000 ms and arrives while "ayse.y" is already in the field; that name's own answer needs
// 10 ms, and the late refusal must not replace it.
test('only the name that rests is asked for, and only its answer counts', async () => {
  answerIn(1000, { ok: false });
  answerIn(10, { ok: true });
  const field = (value: string) => <UsernameField live value={value} unchanged="eski" onChangeText={jest.fn()} />;
  const { rerender } = render(field('eski'));
  await wait(1000);
  expect(mockAsk).not.toHaveBeenCalled();

  for (const name of ['ay', 'ays', 'ayse']) rerender(field(name));
  await wait(460);
  rerender(field('ayse.y'));
  await wait(2000);
  expect(mockAsk.mock.calls).toEqual([['ayse'], ['ayse.y']]);
  expect(screen.getByText('@ayse.y · Kullanılabilir')).toBeTruthy();

  rerender(field('_x_'));
  // The two waits, 490 and then 510 in all, close in on the moment when a malformed name is
  // reported. Until then the field keeps its favourable mark.
  await wait(490);
  expect(screen.getByLabelText('Uygun')).toBeTruthy();
  await wait(20);
  expect(screen.getByText('Kullanıcı adı harf ya da rakamla başlamalı.')).toBeTruthy();

  mockAsk.mockRejectedValueOnce(new Error('no connection'));
  rerender(field('yeni'));
  await wait(500);
  expect(screen.getByLabelText('Uygun')).toBeTruthy();
});

test('a name found taken at sign-up says nothing about the next one', async () => {
  mockAsk.mockResolvedValueOnce({ ok: false });
  const { result, rerender } = renderHook((name: string) => useSignupUsername(name, 'https://a.example'), {
    initialProps: 'ayse',
  });
  await wait(450);
  expect(result.current).toMatchObject({ state: 'bad', message: 'Bu kullanıcı adı alınmış.' });
  // No time passes between the new name and the next line: the old verdict has to be gone in the
  // same render.
  rerender('ayse2');
  expect(result.current.state).toBe('idle');
  mockAsk.mockRejectedValueOnce(new Error('no connection'));
  await wait(500);
  expect(result.current.state).toBe('idle');
});
