import { type PlayerScript, ScriptedPlayer } from '@test/scriptedPlayer';
import { FILM, openStage, signOut, type WatchStage } from '@test/watchFixture';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useImperativeHandle, useState } from 'react';
import { fetchWatch } from '../core/watchRequests';
import type { FilmPlayerProps } from '../sources/FilmPlayer';
import { SyncedPlayer } from './SyncedPlayer';

let script: Partial<PlayerScript>;
function MockPlayer({ ref, source, events }: FilmPlayerProps) {
  const [player] = useState(() => new ScriptedPlayer(events, source.start, script));
  useImperativeHandle(ref, () => player, [player]);
  return null;
}
jest.mock('../sources/FilmPlayer', () => ({ FilmPlayer: (props: FilmPlayerProps) => <MockPlayer {...props} /> }));

let stage: WatchStage;
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  stage = openStage();
  script = {};
});
afterEach(() => {
  signOut();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

async function open(compact = false): Promise<void> {
  stage.rooms.start(stage.place(stage.friend), FILM, 'host');
  await fetchWatch(stage.key);
  render(<SyncedPlayer conv={stage.key} compact={compact} />);
  await pass(1000);
}

test('counts down over the film', async () => {
  await open();
  stage.friendDoes({ action: 'play', countdown: true });
  await pass(100);
  expect(screen.getByText('3')).toBeTruthy();
  expect(screen.getByText('Birlikte başlıyor')).toBeTruthy();
  await pass(3000);
  expect(screen.queryByText('1')).toBeNull();
});

test('a tap brings the sound that the phone has refused', async () => {
  script = { refuses: 'sound' };
  await open();
  stage.friendDoes({ action: 'play' });
  await pass(5000);
  const chip = 'Ses kapalı, açmak için dokunun';
  script.refuses = 'nothing';
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: chip })));
  await pass(1000);
  expect(screen.queryByRole('button', { name: chip })).toBeNull();
});

test('tells why a film cannot be seen', async () => {
  script = { refuses: 'everything' };
  await open();
  stage.friendDoes({ action: 'play' });
  await pass(8000);
  expect(screen.getByRole('button', { name: 'Oynatmak için dokunun' })).toBeTruthy();
});
