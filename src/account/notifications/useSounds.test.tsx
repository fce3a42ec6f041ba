/*
 * Runs useSounds against a mocked native module to check how it marks, stores and previews sounds.
 * `stored` stands for the phone's memory: the mocked setter writes to it and the getter reads from
 * it. Timers are faked, so the end of a preview is reached without waiting.
 */
import { act, renderHook } from '@testing-library/react';
import { MireloNative, type SoundChoices } from '@/platform/mireloNative';
import { useToast } from '@/services/toastStore';
import { CHANNEL_SOUNDS } from './soundTable';
import { useSounds } from './useSounds';

jest.mock('@/platform/mireloNative', () => ({
  MireloNative: {
    getSoundChoices: jest.fn(),
    setSoundChoice: jest.fn(),
    previewSound: jest.fn(() => true),
    stopSoundPreview: jest.fn(),
  },
}));

const native = jest.mocked(MireloNative);
/**
 * The preview test relies on the lengths of these two: 5000 ms for calls and 1500 ms for messages.
 */
const [calls, messages] = CHANNEL_SOUNDS as [(typeof CHANNEL_SOUNDS)[0], (typeof CHANNEL_SOUNDS)[0]];
let stored: SoundChoices;

beforeEach(() => {
  jest.useFakeTimers();
  // Clears the recorded calls but keeps the implementations, so previewSound goes on returning
  // true. The setter is set up again below because one test makes it return false.
  jest.clearAllMocks();
  stored = {};
  // Gives a copy, so that a later write to `stored` can't change what the hook has already read.
  native.getSoundChoices.mockImplementation(() => ({ ...stored }));
  native.setSoundChoice.mockImplementation((channel, choice) => {
    stored[channel] = choice;
    return true;
  });
});

test('the default is marked before it is stored, and a tap stores it once', () => {
  const { result } = renderHook(useSounds);
  expect(result.current.isChosen(calls, 'mirelo')).toBe(true);
  act(() => result.current.choose(calls, 'mirelo'));
  act(() => result.current.choose(calls, 'mirelo'));
  // The first tap stores the default that was only assumed until then; the second finds it stored
  // and sends nothing.
  expect(native.setSoundChoice.mock.calls).toEqual([['aramalar', 'mirelo']]);

  native.setSoundChoice.mockReturnValue(false);
  act(() => result.current.choose(calls, 'sessiz'));
  expect(useToast.getState().current?.title).toBe('Kaydedilemedi');
  expect(result.current.isChosen(calls, 'mirelo')).toBe(true);
});

test('a preview is marked as long as it plays, until another one starts or the screen closes', () => {
  const { result, unmount } = renderHook(useSounds);
  act(() => result.current.tryOut(messages, 'sistem'));
  act(() => jest.advanceTimersByTime(1000));
  act(() => result.current.tryOut(calls, 'sistem'));
  // The timer for messages would have run out 500 ms after the change to calls; if it were still
  // running, it would clear the new mark. At 4900 of 5000 ms the mark stands, and 200 ms later it
  // is gone.
  act(() => jest.advanceTimersByTime(4900));
  expect(result.current.isPlaying(messages, 'sistem')).toBe(false);
  expect(result.current.isPlaying(calls, 'sistem')).toBe(true);
  act(() => jest.advanceTimersByTime(200));
  expect(result.current.isPlaying(calls, 'sistem')).toBe(false);

  act(() => result.current.tryOut(calls, 'mirelo'));
  act(() => result.current.tryOut(calls, 'mirelo'));
  expect(result.current.isPlaying(calls, 'mirelo')).toBe(false);
  // The one stop comes from the second tap on the same sound. Starting another preview or letting
  // one run out doesn't call it, while unmounting does, even with nothing playing.
  expect(native.stopSoundPreview).toHaveBeenCalledTimes(1);
  unmount();
  expect(native.stopSoundPreview).toHaveBeenCalledTimes(2);
});
