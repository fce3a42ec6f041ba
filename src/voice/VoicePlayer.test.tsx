import { act, fireEvent, render, screen } from '@testing-library/react';
import { AppState, type AppStateStatus } from 'react-native';
import type { Attachment } from '@/api/records/chat';
import type { AudioState } from '@/platform/audio';
import { useToast } from '@/services/toastStore';
import { useVoiceNowPlaying, VoicePlayer } from './VoicePlayer';
import { pauseVoice } from './voicePlayback';

interface FakePlayer {
  uri: string;
  tell(state: Partial<AudioState>): void;
  play: jest.Mock;
  pause: jest.Mock;
  seek: jest.Mock;
  setRate: jest.Mock;
  release: jest.Mock;
}

const mockPlayers: FakePlayer[] = [];
const mockEnsureLocal = jest.fn();
jest.mock('@/platform/audio', () => ({
  createPlayer: ({ uri }: { uri: string }) => {
    let listener = (_state: AudioState) => {};
    const player = {
      uri,
      tell: (state: Partial<AudioState>) =>
        listener({ loaded: true, playing: true, positionMs: 0, durationMs: 10_000, finished: false, ...state }),
      subscribe: (next: typeof listener) => {
        listener = next;
        return () => {};
      },
      play: jest.fn(),
      pause: jest.fn(),
      seek: jest.fn(async () => {}),
      setRate: jest.fn(),
      release: jest.fn(),
    };
    mockPlayers.push(player);
    return player;
  },
}));
jest.mock('@/chat/engine/files/attachmentFiles', () => ({ ensureLocal: (ref: unknown) => mockEnsureLocal(ref) }));
jest.mock('@/ui/chatSounds', () => ({ playChatSound: () => {} }));

const voice = (id: number, duration_ms: number | null = 10_000) => ({ id, kind: 'voice', duration_ms }) as Attachment;
const player = (id: number, extra = {}) => (
  <VoicePlayer conversationId={5} attachment={voice(id)} accent="#7c4dff" {...extra} />
);

const PLAY = 'Sesli mesajı oynat';
const press = (label: string, index = 0) =>
  act(async () => {
    fireEvent.click(screen.getAllByLabelText(label)[index]!);
  });
const tell = (index: number, state: Partial<AudioState>) => act(() => mockPlayers[index]!.tell(state));

beforeEach(() => {
  mockPlayers.length = 0;
  mockEnsureLocal.mockReset().mockResolvedValue('file:///ses.m4a');
  useVoiceNowPlaying.setState({ key: null });
});

test('plays, shows where it is, and ends ready for the next time', async () => {
  render(player(1));
  expect(screen.getByText('0:10')).toBeTruthy();
  await press(PLAY);
  tell(0, { positionMs: 4000 });
  expect(screen.getByText('0:04')).toBeTruthy();
  fireEvent.click(screen.getByText('1x'));
  expect(mockPlayers[0]!.setRate).toHaveBeenCalledWith(1.5);

  tell(0, { positionMs: 10_000, playing: false });
  tell(0, { positionMs: 10_000, finished: true, playing: false });
  expect(mockPlayers[0]!.seek.mock.calls).toEqual([[0]]);
  expect(useVoiceNowPlaying.getState().key).toBeNull();
  expect(screen.getByText('0:10')).toBeTruthy();
  expect(screen.queryByText('1.5x')).toBeNull();
  await press(PLAY);
  expect(mockPlayers).toHaveLength(1);
  expect(mockPlayers[0]!.play).toHaveBeenCalledTimes(2);
});

test('one message at a time speaks', async () => {
  render(
    <>
      {player(1)}
      {player(2)}
    </>,
  );
  await press(PLAY);
  await press(PLAY);
  expect(mockPlayers[0]!.pause).toHaveBeenCalledTimes(1);
  expect(useVoiceNowPlaying.getState().key).toBe('5:2:');
  await press('Duraklat');
  expect(useVoiceNowPlaying.getState().key).toBeNull();
});

test('a message does not speak on by itself for whoever comes back to the app', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  render(player(1));
  await press(PLAY);
  const [[, tellApp]] = listen.mock.calls as [[string, (state: AppStateStatus) => void]];
  act(() => tellApp('background'));
  expect(mockPlayers[0]!.pause).toHaveBeenCalledTimes(1);
  expect(useVoiceNowPlaying.getState().key).toBeNull();
});

/** Two messages, of which the first that is tapped comes when `arrive` is called. */
function openSlowly(): (file: string) => void {
  let arrive = (_file: string) => {};
  mockEnsureLocal.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  render(
    <>
      {player(1)}
      {player(2)}
    </>,
  );
  return (file) => arrive(file);
}

test.each([
  ['another one was tapped', () => press(PLAY, 1)],
  ['a call began', async () => pauseVoice()],
  ['the phone was put away', async () => jest.spyOn(AppState, 'currentState', 'get').mockReturnValueOnce('background')],
])(
  'a message that is slow to arrive stays silent when %s meanwhile, and speaks with the next tap',
  async (_, interrupt) => {
    const arrive = openSlowly();
    await press(PLAY);
    await interrupt();
    const { key } = useVoiceNowPlaying.getState();
    await act(async () => arrive('file:///gec.m4a'));
    expect(useVoiceNowPlaying.getState().key).toBe(key);
    await press(PLAY);
    expect(useVoiceNowPlaying.getState().key).toBe('5:1:');
  },
);

test('a message that is tapped again after another one speaks once it has arrived', async () => {
  const arrive = openSlowly();
  await press(PLAY);
  await press(PLAY, 1);
  await press(PLAY);
  await act(async () => arrive('file:///gec.m4a'));
  expect(useVoiceNowPlaying.getState().key).toBe('5:1:');
});

test('near its end a paused message starts again from the beginning', async () => {
  render(player(1));
  await press(PLAY);
  tell(0, { positionMs: 9850 });
  await press('Duraklat');
  await press(PLAY);
  expect(mockPlayers[0]!.seek).toHaveBeenCalledWith(0);
});

test('a failed download says so, and the next tap tries again', async () => {
  mockEnsureLocal.mockRejectedValueOnce(new Error('Dosya indirilemedi'));
  render(player(1));
  await press(PLAY);
  expect(useToast.getState().current).toMatchObject({ title: 'Sesli mesaj açılamadı', body: 'Dosya indirilemedi' });
  await press(PLAY);
  expect(mockPlayers).toHaveLength(1);
});

test('a message recorded here plays its own file; a row given to another message falls silent', async () => {
  const { rerender, unmount } = render(player(0, { localUri: 'file:///kayit.m4a' }));
  await press(PLAY);
  expect(mockEnsureLocal).not.toHaveBeenCalled();
  expect(mockPlayers[0]!.uri).toBe('file:///kayit.m4a');
  rerender(player(7, { localUri: 'file:///kayit.m4a' }));
  expect(screen.getByLabelText('Duraklat')).toBeTruthy();
  rerender(player(8));
  expect(mockPlayers[0]!.release).toHaveBeenCalled();

  let arrive = (_file: string) => {};
  mockEnsureLocal.mockReturnValueOnce(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  await press(PLAY);
  unmount();
  await act(async () => arrive('file:///gec.m4a'));
  expect(mockPlayers).toHaveLength(1);
});
