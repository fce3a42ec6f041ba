/*
 * Runs the real gate, queries and session store against a faked API and fake timers, and checks
 * what the user sees for each answer of the server. A small form stands behind the gate, which
 * shows whether content is open, merely hidden or gone. All tests share the app's one query
 * client, so the setup before each test and the clearing after it must both run. Answers are set
 * before rendering, and settle() has to follow each render or click whose requests matter.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useEffect, useState } from 'react';
import { Text, TextInput } from 'react-native';
import { ApiError } from '@/api/errors';
import type { CommunityMe } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { type ActionSheetSpec, actionSheet } from '@/ui/actionSheets';
import { CK } from './communityCore';
import { CommunityGate, RestrictionBanner } from './communityGate';

/**
 * The name has to begin with "mock": Jest lifts jest.mock above the other statements and lets its
 * factory use outside variables only with that prefix. getApi reads the object when it is called,
 * so a test can still change it.
 */
const mockApi = { available: true, config: jest.fn(), me: jest.fn(), setAge: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));
jest.mock('expo-router', () => ({ router: { push: jest.fn(), replace: jest.fn() } }));

// The test's browser cannot scroll, and a field with an error comes into view.
Element.prototype.scrollIntoView = () => {};

const me = (age: Partial<CommunityMe['age']>) => ({
  profile: { username: 'ayse' },
  unread: 0,
  requests: 0,
  age: { required: false, ok: false, ...age },
});
/**
 * Makes a fake request: an Error given as the value is thrown, and anything else is the answer.
 */
const answer = (value: unknown) => async () => {
  if (value instanceof Error) throw value;
  return value;
};
/**
 * Moves the fake clock on inside act and lets promises run between the timers, so that requests,
 * their follow-ups and the renders they cause are done before the next check.
 */
const settle = (ms = 10_000) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * Called by the cleanup of the form's effect, which runs when the form unmounts. Hiding the form
 * does not call it.
 */
const left = jest.fn();
/** A form that somebody has begun. */
function Composer() {
  const [text, setText] = useState('');
  useEffect(() => left, []);
  return <TextInput aria-label="Açıklama" value={text} onChangeText={setText} />;
}
/**
 * The header "Başlık" is the gate's chrome, so it is on screen just while the gate is not open.
 */
const show = () =>
  render(
    <QueryClientProvider client={queryClient}>
      <CommunityGate chrome={<Text>Başlık</Text>}>
        <Composer />
      </CommunityGate>
    </QueryClientProvider>,
  );

// The token matters: without one the configuration is not fetched, and the gate would stay at its
// skeleton. mockReset also drops one-time answers that an earlier test has left unused.
beforeEach(() => {
  jest.useFakeTimers();
  mockApi.available = true;
  mockApi.config.mockImplementation(answer({ enabled: true, min_age: 18 }));
  mockApi.me.mockReset().mockImplementation(answer(me({ ok: true })));
  left.mockReset();
  useSession.setState({ token: 'a' });
});
// Without the clearing, the next test would begin with the configuration and the own record of
// this one.
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

const OFF = 'Topluluk şu an kapalı';
const ASKED = 'Topluluğa hoş geldin';
const TOO_YOUNG = 'Topluluk şu an sana kapalı';

// Each row gives the configuration, the own record and the text expected. A refusal with 403
// closes the community, while 429 and 503 only show the server's message. The row with both
// required and ok set proves that a missing age counts first.
test.each<[string, unknown, unknown, string]>([
  ['the community is off', { enabled: false }, me({ ok: true }), OFF],
  ['the server refuses the configuration', new ApiError('', 403), me({ ok: true }), OFF],
  ['the server asks to slow down', new ApiError('Yavaş.', 429), me({ ok: true }), 'Yavaş.'],
  ['the server is down', new ApiError('Bakımdayız.', 503), me({ ok: true }), 'Bakımdayız.'],
  ['there is no own record', { enabled: true }, new ApiError('', 404), OFF],
  ['the own record wants an age', { enabled: true }, new ApiError('', 403, 'age_required'), ASKED],
  ['the own record is refused', { enabled: true }, new ApiError('', 403, 'age_restricted'), TOO_YOUNG],
  ['the age is missing', { enabled: true }, me({ required: true, ok: true }), ASKED],
  ['the user is too young', { enabled: true }, me({}), TOO_YOUNG],
])('when %s, the gate says so', async (_name, config, own, text) => {
  mockApi.config.mockImplementation(answer(config));
  mockApi.me.mockImplementation(answer(own));
  show();
  expect(screen.getByText('Başlık')).toBeTruthy();
  await settle();
  expect(screen.getByText(text, { exact: false })).toBeTruthy();
  expect(screen.getByText('Başlık')).toBeTruthy();
  expect(screen.queryByLabelText('Açıklama')).toBeNull();
});

test('what somebody has typed outlives a check that fails in the background', async () => {
  show();
  await settle();
  expect(screen.queryByText('Başlık')).toBeNull();
  fireEvent.change(screen.getByLabelText('Açıklama'), { target: { value: 'Yarım kalmış' } });

  // Status 0 makes this a network failure, which has a fixed sentence, so "Kesildi." is not what
  // appears.
  mockApi.me.mockImplementation(answer(new ApiError('Kesildi.', 0, 'network')));
  // The record fetched before stays in the cache, yet the failed refetch puts the query into its
  // error state, and that closes the gate.
  void queryClient.invalidateQueries({ queryKey: CK.me });
  await settle();
  expect(screen.getByText('Bağlantı kurulamadı.', { exact: false })).toBeTruthy();
  // Queries by role pass over elements under display: none, so the field is not found although it
  // is still mounted.
  expect(screen.queryByRole('textbox')).toBeNull();

  mockApi.me.mockImplementation(answer(me({ ok: true })));
  fireEvent.click(screen.getByText('Yeniden dene'));
  await settle();
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Yarım kalmış');
  expect(left).not.toHaveBeenCalled();
});

test('the community opens when only the answer to the year of birth got lost', async () => {
  // Answers the sheet at once with its first option, as a user who confirms would.
  jest.spyOn(actionSheet, 'show').mockImplementation(({ options }) => options[0]!.onPress());
  // Only the first answer asks for an age; later calls get the one from beforeEach, which is ok.
  // As setAge fails, the gate can open only because the own record is asked for again.
  mockApi.me.mockImplementationOnce(answer(me({ required: true })));
  mockApi.setAge.mockImplementationOnce(answer(new ApiError('Bağlantı yok', 0, 'network')));
  show();
  await settle();
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '1998' } });
  fireEvent.click(screen.getByRole('button', { name: 'Devam' }));
  await settle();
  expect(screen.getByLabelText('Açıklama')).toBeTruthy();
});

test('the year of birth is asked for once, confirmed, and opens the community', async () => {
  let sheet: ActionSheetSpec | undefined;
  jest.spyOn(actionSheet, 'show').mockImplementation((spec) => {
    sheet = spec;
  });
  mockApi.me.mockImplementation(answer(me({ required: true })));
  show();
  await settle();
  const field = screen.getByRole('textbox');
  const type = (value: string) => fireEvent.change(field, { target: { value } });

  // The letter is dropped, which leaves three digits: too few for a year, so an error appears and
  // no sheet.
  type('19a8');
  expect(field).toHaveProperty('value', '198');
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(screen.getByText('Dört haneli bir yıl gir (ör. 1998).')).toBeTruthy();
  expect(sheet).toBeUndefined();

  // Digits after the fourth are cut off, so 199812 becomes 1998.
  type('199812');
  fireEvent.click(screen.getByRole('button', { name: 'Devam' }));
  expect(sheet?.title).toBe('Doğum yılın 1998 olarak kaydedilsin mi?');
  // The refusal is shown, and the own record is fetched once more in case the server knows an age
  // already.
  mockApi.setAge.mockImplementationOnce(answer(new ApiError('Zaten kayıtlı.', 409)));
  mockApi.me.mockClear();
  act(() => sheet!.options[0]!.onPress());
  await settle();
  expect(screen.getByText('Zaten kayıtlı.')).toBeTruthy();
  expect(mockApi.me).toHaveBeenCalledTimes(1);

  mockApi.me.mockClear();
  // A successful answer carries the own record itself, so no further request for it is expected.
  mockApi.setAge.mockImplementation(answer({ me: me({ ok: true }) }));
  act(() => sheet!.options[0]!.onPress());
  await settle();
  expect(mockApi.setAge).toHaveBeenLastCalledWith(1998);
  expect(screen.getByLabelText('Açıklama')).toBeTruthy();
  expect(mockApi.me).not.toHaveBeenCalled();
});

// A restriction without an end is shown, and so is one that ends in the future. One whose end has
// passed or cannot be read counts as over.
test.each([
  [{ until: null }, true],
  [{ until: '2100-01-01T00:00:00Z' }, true],
  [{ until: '2020-01-01T00:00:00Z' }, false],
  [{ until: 'yarın' }, false],
])('the banner for the restriction %j', async (restricted, isShown) => {
  // A record put into the cache just now is still fresh, so the banner uses it without a request.
  queryClient.setQueryData(CK.me, { ...me({ ok: true }), restricted });
  render(
    <QueryClientProvider client={queryClient}>
      <RestrictionBanner />
    </QueryClientProvider>,
  );
  expect(screen.queryByRole('alert') !== null).toBe(isShown);
});
