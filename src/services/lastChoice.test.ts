import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { choose } from './lastChoice';

interface Switch {
  on: boolean;
}

/** The switch on the server, and how it treats the next requests: each is taken unless it is refused or lost before. */
let server: { on: boolean; asked: boolean[]; faults: ('lost' | 'never came' | 'refused')[] };
let shown: boolean[];
let failures: unknown[];

const ERRORS = { lost: new ApiError('', 0), 'never came': new ApiError('', 0), refused: new ApiError('', 422) };

beforeEach(() => {
  jest.useFakeTimers();
  useSession.setState({ token: 'a', tenantOverride: null });
  server = { on: false, asked: [], faults: [] };
  shown = [];
  failures = [];
});
afterEach(() => jest.useRealTimers());

function turn(value: boolean, { name = 'switch', line }: { name?: string; line?: string } = {}) {
  void choose<boolean, Switch, Switch>(name, {
    line,
    value,
    before: { on: !value },
    meanwhile: { on: value },
    show: ({ on }) => shown.push(on),
    async send(on) {
      server.asked.push(on);
      await new Promise((answer) => setTimeout(answer, 100));
      const fault = server.faults.shift();
      if (!fault || fault === 'lost') server.on = on;
      if (fault) throw ERRORS[fault];
      return { on };
    },
    failed: (error) => failures.push(error),
  });
}

test.each([
  ['a switch turned again and again ends as it was left', [true, false, true], [], [true], true, 0],
  ['what was chosen meanwhile follows', [true, false], [], [true, false], false, 0],
  ['an answer that got lost is no failure', [true], ['lost'], [true, true], true, 0],
  ['a request that never came is repeated', [true], ['never came'], [true, true], true, 0],
  ['a refusal is taken back and told', [true], ['refused'], [true], false, 1],
  [
    'a line that stays dead is told once',
    [true],
    ['never came', 'never came', 'never came'],
    [true, true, true],
    false,
    1,
  ],
] as const)('%s', async (_, taps, faults, asked, end, told) => {
  server.faults = [...faults];
  for (const value of taps) turn(value);
  expect(shown).toEqual(taps);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(server.asked).toEqual(asked);
  expect([server.on, shown.at(-1)]).toEqual([end, end]);
  expect(failures).toHaveLength(told);
});

test('what three lost answers leave in doubt is read again once the line is whole', async () => {
  const queryKey = ['on sale'];
  const key = { queryKey, exact: true };
  queryClient.setQueryData(queryKey, { on: true });
  void choose<boolean, Switch, Switch>('on sale', {
    value: false,
    before: { on: true },
    meanwhile: { on: false },
    show: (now) => queryClient.setQueryData(queryKey, now),
    send: () => Promise.reject(ERRORS.lost),
    failed: (error) => failures.push(error),
  });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(failures).toHaveLength(1);
  expect(queryClient.getQueryCache().find(key)?.state).toMatchObject({ data: { on: true }, isInvalidated: true });
  queryClient.clear();
});

test('choices of one line wait for one another, and are not sent for the next business', async () => {
  turn(true, { name: 'first', line: 'settings' });
  turn(true, { name: 'second', line: 'settings' });
  await jest.advanceTimersByTimeAsync(50);
  expect(server.asked).toEqual([true]);
  useSession.setState({ tenantOverride: 8 });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(server.asked).toEqual([true]);
  expect(failures).toEqual([]);
});
