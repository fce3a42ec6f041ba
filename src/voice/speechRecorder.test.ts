import { act, renderHook } from '@testing-library/react';
import { useToast } from '@/services/toastStore';
import { useSpeechRecorder } from './speechRecorder';

const mockAsk = jest.fn();
const mockOpened: { stop: jest.Mock; release: jest.Mock }[] = [];
const mockFiles = new Set<string>();
let mockOpening: Promise<void> | null = null;
let mockInSight = true;
jest.mock('expo-router', () => ({
  useFocusEffect: (effect: () => () => void) =>
    jest.requireActual('react').useEffect(() => (mockInSight ? effect() : undefined), [effect, mockInSight]),
}));
jest.mock('@/platform/files', () => ({ deleteFile: async (uri: string) => void mockFiles.delete(uri) }));
jest.mock('@/platform/audio', () => ({
  askMicrophone: () => mockAsk(),
  startRecording: async () => {
    await mockOpening;
    const uri = `file:///${mockOpened.length}.m4a`;
    const recorder = {
      stop: jest.fn(async () => {
        mockFiles.add(uri);
        return { uri };
      }),
      release: jest.fn(async () => {}),
    };
    mockOpened.push(recorder);
    return recorder;
  },
}));

const upload = jest.fn();
const onResult = jest.fn();
const options = { upload, onResult, maxS: 60, errorTitle: 'Sesli sipariş', shortHint: 'Uzun konuşun.' };
const open = (keepsUnsent = false) => renderHook(() => useSpeechRecorder({ ...options, keepsUnsent }));
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const toast = () => useToast.getState().current;

/** Every microphone that was opened has been given back, and nothing of what was said is kept. */
const expectNothingLeft = () => {
  for (const { stop, release } of mockOpened) {
    expect(stop).toHaveBeenCalledTimes(1);
    expect(release).toHaveBeenCalledTimes(1);
  }
  expect([...mockFiles]).toEqual([]);
};

beforeEach(() => {
  jest.useFakeTimers();
  useToast.getState().hide();
  mockOpened.length = 0;
  mockFiles.clear();
  mockOpening = null;
  mockAsk.mockReset().mockResolvedValue(true);
  onResult.mockReset();
  upload.mockReset().mockResolvedValue('duyulan');
});
afterEach(() => jest.useRealTimers());

test('what was said is sent once, and its answer handed over', async () => {
  const { result } = open();
  await act(async () => void (await Promise.all([result.current.start(), result.current.start()])));
  expect(result.current.phase).toBe('listening');
  expect(mockOpened).toHaveLength(1);
  await pass(800);
  upload.mockImplementation(async ({ uri }) => (mockFiles.has(uri) ? 'duyulan' : 'dosya yok'));
  await act(async () => void (await Promise.all([result.current.stop(), result.current.stop()])));
  expect(upload.mock.calls).toEqual([[{ uri: 'file:///0.m4a', name: 'ses.m4a', type: 'audio/mp4' }]]);
  expect(onResult.mock.calls).toEqual([['duyulan']]);
  expect(result.current.phase).toBe('idle');
  expectNothingLeft();
});

test('a recording ends by itself', async () => {
  const { result } = open();
  await act(() => result.current.start());
  await pass(60_000);
  expect(upload).toHaveBeenCalledTimes(1);
  expectNothingLeft();
});

test.each([
  ['too short', 799, () => {}, 'Çok kısa', 'Uzun konuşun.'],
  ['not sent', 900, () => upload.mockRejectedValue(new Error('Bağlantı koptu.')), 'Sesli sipariş', 'Bağlantı koptu.'],
  ['lost', 900, () => mockOpened[0]!.stop.mockResolvedValue(null), 'Sesli sipariş', 'Kaydedilen dosya okunamadı.'],
  ['lost and too short', 300, () => mockOpened[0]!.stop.mockRejectedValue(new Error()), 'Çok kısa', 'Uzun konuşun.'],
])('a recording that is %s is told and forgotten', async (_, ms, prepare, title, body) => {
  const { result } = open();
  await act(() => result.current.start());
  prepare();
  await pass(ms);
  await act(() => result.current.stop());
  expect(toast()).toMatchObject({ title, body });
  expect(onResult).not.toHaveBeenCalled();
  expect(result.current.phase).toBe('idle');
  expectNothingLeft();
});

test.each([
  ['is sent after it', 2000, 1],
  ['is told to be too short', 500, 0],
])('a call ends a recording, and what was said until then %s', async (_, ms, sent) => {
  const { result, rerender } = open();
  await act(() => result.current.start());
  await pass(ms);
  mockInSight = false;
  rerender();
  await pass(70_000);
  expect(upload).not.toHaveBeenCalled();
  expect(mockOpened[0]!.release).toHaveBeenCalledTimes(1);
  expect(result.current).toMatchObject({ phase: 'listening', isHeld: true });
  expect(result.current.endedAt - result.current.startedAt).toBe(ms);
  mockInSight = true;
  rerender();
  await act(() => result.current.stop());
  expect(onResult).toHaveBeenCalledTimes(sent);
  expect(toast()?.title).toBe(sent ? undefined : 'Çok kısa');
  expect(result.current).toMatchObject({ phase: 'idle', isHeld: false });
  expectNothingLeft();
});

test('what could not be sent waits for another try, or for a new beginning', async () => {
  const { result } = open(true);
  await act(() => result.current.start());
  await pass(2000);
  upload.mockRejectedValueOnce(new Error('Bağlantı koptu.')).mockRejectedValueOnce(new Error('Bağlantı koptu.'));
  for (const tries of [1, 2]) {
    await act(() => result.current.stop());
    expect(upload).toHaveBeenCalledTimes(tries);
    expect(toast()?.body).toBe('Bağlantı koptu.');
    expect(result.current).toMatchObject({ phase: 'listening', isHeld: true });
    expect(result.current.endedAt - result.current.startedAt).toBe(2000);
    await pass(5000);
  }
  upload.mockImplementation(async ({ uri }) => (mockFiles.has(uri) ? 'duyulan' : 'dosya yok'));
  await act(() => result.current.stop());
  expect(onResult.mock.calls).toEqual([['duyulan']]);
  expectNothingLeft();

  await act(() => result.current.start());
  await pass(900);
  upload.mockRejectedValue(new Error('Bağlantı koptu.'));
  await act(() => result.current.stop());
  expect(mockFiles.size).toBe(1);
  await act(() => result.current.discard());
  expect(result.current.phase).toBe('idle');
  expectNothingLeft();
});

test('what a call has cut short is gone with its screen', async () => {
  const { result, rerender, unmount } = open();
  await act(() => result.current.start());
  await pass(2000);
  mockInSight = false;
  rerender();
  await pass(100);
  expect(mockFiles.size).toBe(1);
  unmount();
  mockInSight = true;
  await pass(100);
  expect(upload).not.toHaveBeenCalled();
  expectNothingLeft();
});

test('without permission nothing is recorded, and the next press asks again', async () => {
  const { result } = open();
  mockAsk.mockResolvedValueOnce(false);
  await act(() => result.current.start());
  expect(toast()?.title).toBe('Mikrofon izni gerekli');
  expect(mockOpened).toEqual([]);
  await act(() => result.current.start());
  expect(result.current.phase).toBe('listening');
  await act(() => result.current.discard());
  expect(result.current.phase).toBe('idle');
  expectNothingLeft();
});

test('a screen that is left while the microphone opens gives it back before the next records', async () => {
  let ready = () => {};
  mockOpening = new Promise((resolve) => {
    ready = resolve;
  });
  const first = open();
  void first.result.current.start();
  await pass(0);
  first.unmount();
  const second = open();
  const starting = second.result.current.start();
  await pass(100);
  expect(mockOpened).toEqual([]);
  ready();
  await act(() => starting);
  expect(mockOpened).toHaveLength(2);
  expect(mockOpened[0]!.release).toHaveBeenCalledTimes(1);
  expect(mockOpened[1]!.release).not.toHaveBeenCalled();
  second.unmount();
  await pass(0);
  expectNothingLeft();
});
