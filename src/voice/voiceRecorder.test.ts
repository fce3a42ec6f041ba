import { act, renderHook } from '@testing-library/react';
import { createElement, type ReactNode } from 'react';
import { ScreenInFront } from '@/services/screenInFront';
import { useToast } from '@/services/toastStore';
import { useVoiceRecorder, VOICE_MAX_S } from './voiceRecorder';

const mockAsk = jest.fn();
const mockStart = jest.fn();
const mockSound = jest.fn();
jest.mock('@/platform/audio', () => ({ askMicrophone: () => mockAsk(), startRecording: () => mockStart() }));
jest.mock('@/ui/chatSounds', () => ({ playChatSound: (event: string) => mockSound(event) }));

/** A microphone whose recordings last as long as the test's clock says. */
function microphone(decibels = -30) {
  const startedAt = Date.now();
  const durationMs = () => Date.now() - startedAt;
  return {
    isRecording: () => true,
    level: () => decibels,
    durationMs,
    stop: jest.fn(async () => ({ uri: 'file:///ses.m4a', mime: 'audio/mp4', durationMs: durationMs() })),
    release: jest.fn(async () => {}),
  };
}

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const toastTitle = () => useToast.getState().current?.title;

beforeEach(() => {
  jest.useFakeTimers();
  useToast.getState().hide();
  mockSound.mockReset();
  mockAsk.mockReset().mockResolvedValue(true);
  mockStart.mockReset().mockImplementation(async () => microphone());
});

afterEach(() => jest.useRealTimers());

async function recorded(ms: number, send = true) {
  const { result, unmount } = renderHook(() => useVoiceRecorder());
  await act(async () => expect(await result.current.start()).toBe(true));
  await pass(ms);
  const recording = await act(() => result.current.stop(send));
  unmount();
  return recording;
}

test('a recording shows itself while it runs and comes with its waveform', async () => {
  const { result } = renderHook(() => useVoiceRecorder());
  await act(async () => {
    await result.current.start();
  });
  expect(await result.current.start()).toBe(false);
  await pass(6000);
  expect(result.current).toMatchObject({ recording: true, ms: 6000 });
  expect(result.current.recent).toHaveLength(24);
  const recording = await act(() => result.current.stop(true));
  expect(recording).toMatchObject({ uri: 'file:///ses.m4a', duration_ms: 6000 });
  expect(recording?.waveform).toHaveLength(48);
  expect(result.current).toMatchObject({ recording: false, ms: 0, recent: [] });
  expect(await result.current.stop(true)).toBeNull();
  expect(mockSound.mock.calls.flat()).toEqual(['record_start', 'record_stop']);
});

test('too short, too quiet or discarded', async () => {
  expect(await recorded(799)).toBeNull();
  expect(toastTitle()).toBe('Çok kısa');
  const heardNothing = { uri: 'file:///ses.m4a', mime: 'audio/mp4' };
  expect(await recorded(800)).toEqual({ ...heardNothing, duration_ms: 800 });
  mockStart.mockImplementation(async () => microphone(-90));
  expect(await recorded(3000)).toEqual({ ...heardNothing, duration_ms: 3000 });
  useToast.getState().hide();
  expect(await recorded(3000, false)).toBeNull();
  expect(toastTitle()).toBeUndefined();
});

test('speech that was lost on its way to a file is told, with the reason', async () => {
  const stop = jest.fn().mockRejectedValueOnce(new Error('Depolama dolu')).mockResolvedValue(null);
  mockStart.mockImplementation(async () => ({ ...microphone(), stop }));
  expect(await recorded(9000)).toBeNull();
  expect(useToast.getState().current).toMatchObject({ title: 'Kayıt gönderilemedi', body: 'Depolama dolu' });
  expect(await recorded(9000)).toBeNull();
  expect(useToast.getState().current?.body).toBe('Kaydedilen dosya okunamadı.');
  useToast.getState().hide();
  expect(await recorded(9000, false)).toBeNull();
  expect(await recorded(300)).toBeNull();
  expect(toastTitle()).toBe('Çok kısa');
});

test('a microphone that has gone away is told of, and the next recording can start', async () => {
  const mic = { ...microphone(), stop: () => new Promise(() => {}) };
  mockStart.mockResolvedValueOnce(mic);
  const { result } = renderHook(() => useVoiceRecorder());
  await act(async () => void (await result.current.start()));
  await pass(5000);
  let stopped: ReturnType<typeof result.current.stop> | undefined;
  act(() => {
    stopped = result.current.stop(true);
  });
  await pass(4000);
  expect(await stopped).toBeNull();
  expect(useToast.getState().current).toMatchObject({
    title: 'Kayıt gönderilemedi',
    body: 'Mikrofonla bağlantı koptu.',
  });
  expect(mic.release).toHaveBeenCalledTimes(1);
  await act(async () => expect(await result.current.start()).toBe(true));
});

test('the time limit ends the recording and hands it over once', async () => {
  const { result } = renderHook(() => useVoiceRecorder());
  const received = jest.fn();
  await act(async () => {
    await result.current.start();
  });
  result.current.onAutoStop(received);
  await pass(VOICE_MAX_S * 1000 + 5000);
  expect(received).toHaveBeenCalledTimes(1);
  expect(received.mock.calls[0][0]).toMatchObject({ duration_ms: VOICE_MAX_S * 1000 });
  expect(result.current.recording).toBe(false);
});

test('a call that comes over the screen is not recorded, and what was said before can still be sent', async () => {
  const mic = microphone();
  mockStart.mockResolvedValueOnce(mic);
  let path = '/sohbet/4';
  const wrapper = ({ children }: { children: ReactNode }) => createElement(ScreenInFront, { value: path }, children);
  const { result, rerender } = renderHook(() => useVoiceRecorder(), { wrapper });
  const received = jest.fn();
  await act(async () => void (await result.current.start()));
  result.current.onAutoStop(received);
  await pass(3000);
  path = '/arama/9';
  rerender();
  expect(mic.stop).toHaveBeenCalledTimes(1);
  await pass(VOICE_MAX_S * 1000);
  expect(received).not.toHaveBeenCalled();

  path = '/sohbet/4';
  rerender();
  expect(result.current).toMatchObject({ recording: true, ms: 3000 });
  expect(await act(() => result.current.stop(true))).toMatchObject({ uri: 'file:///ses.m4a', duration_ms: 3000 });
  expect(mic.stop).toHaveBeenCalledTimes(1);
  expect(result.current.recording).toBe(false);
});

test('without a microphone nothing starts, and the next try is free', async () => {
  const { result } = renderHook(() => useVoiceRecorder());
  mockAsk.mockResolvedValueOnce(false);
  expect(await result.current.start()).toBe(false);
  expect(toastTitle()).toBe('Mikrofon izni gerekli');
  mockStart.mockRejectedValueOnce(new Error('meşgul'));
  expect(await result.current.start()).toBe(false);
  expect(useToast.getState().current).toMatchObject({ title: 'Kayıt başlatılamadı', body: 'meşgul' });
  await act(async () => expect(await result.current.start()).toBe(true));
});

test('a screen that goes away releases the microphone, also one that is still being opened', async () => {
  const mics = [microphone(), microphone()];
  let open = (_mic: object) => {};
  mockStart.mockResolvedValueOnce(mics[0]).mockReturnValueOnce(
    new Promise((resolve) => {
      open = resolve;
    }),
  );
  const first = renderHook(() => useVoiceRecorder());
  await act(async () => {
    await first.result.current.start();
  });
  first.unmount();

  const second = renderHook(() => useVoiceRecorder());
  const starting = second.result.current.start();
  await pass(0);
  second.unmount();
  open(mics[1]!);
  expect(await starting).toBe(false);
  await pass(0);
  for (const mic of mics) {
    expect(mic.stop).toHaveBeenCalledTimes(1);
    expect(mic.release).toHaveBeenCalledTimes(1);
  }
});
