import { createPlayer, followHeadset, leaveCall, routeCall, startRecording } from './audio';
// The browser has a module of its own.
import { createShortSound } from './shortSounds.ts';

/** It takes in a new mode a little later. */
const mockPhone = {
  isSilent: true,
  modes: [] as string[],
  playsOnSilent: true,
  heard: [] as string[],
  inputs: [] as string[],
};

jest.mock('expo-audio', () => ({
  AudioModule: {
    AudioRecorder: class {
      prepareToRecordAsync = async () => {};
      getAvailableInputs = () => mockPhone.inputs.map((type) => ({ type }));
      record() {}
      release() {}
    },
  },
  RecordingPresets: {},
  createAudioPlayer({ uri }: { uri: string }) {
    let isOpen = true;
    return {
      play: () => isOpen && (mockPhone.playsOnSilent || !mockPhone.isSilent) && mockPhone.heard.push(uri),
      pause() {},
      // Only forgets the player, which can be heard as before.
      remove() {},
      release() {
        isOpen = false;
      },
      seekTo: async () => {},
    };
  },
  async setAudioModeAsync(mode: { interruptionMode: string; playsInSilentMode: boolean }) {
    await null;
    mockPhone.modes.push(mode.interruptionMode);
    mockPhone.playsOnSilent = mode.playsInSilentMode;
  },
}));

const settled = () => new Promise((resolve) => setTimeout(resolve));
const shortSound = (uri: string) => createShortSound({ uri } as unknown as string, 0.25);

beforeEach(() => Object.assign(mockPhone, { isSilent: true, modes: [], playsOnSilent: true, heard: [] }));

test('the music of other apps plays on, lowered only while a voice message is heard', async () => {
  shortSound('kisa');
  const voice = createPlayer({ uri: 'mesaj' });
  voice.play();
  voice.pause();
  await settled();
  expect(mockPhone.modes).toEqual(['mixWithOthers', 'duckOthers', 'mixWithOthers']);
  expect(mockPhone.heard).toEqual([]);
});

test('a phone on silent plays voice messages and calls, but neither rings nor chimes', async () => {
  const chime = shortSound('kisa');
  chime.restart();
  await settled();
  expect(mockPhone.heard).toEqual([]);

  const voice = createPlayer({ uri: 'mesaj' });
  voice.play();
  await settled();
  voice.pause();
  routeCall(false);
  shortSound('caliyor').restart();
  await settled();
  leaveCall();
  await settled();
  chime.restart();
  await settled();
  expect(mockPhone.heard).toEqual(['mesaj', 'caliyor']);
});

test('no chime gets into a recording', async () => {
  mockPhone.isSilent = false;
  const chime = shortSound('kisa');
  const recorder = await startRecording();
  chime.restart();
  await settled();
  expect(mockPhone.heard).toEqual([]);

  await recorder.release();
  chime.restart();
  await settled();
  expect(mockPhone.heard).toEqual(['kisa']);
});

test('a headset is known while it is plugged in, but not a wireless one, which the phone would leave silent', () => {
  jest.useFakeTimers();
  const told: boolean[] = [];
  mockPhone.inputs = ['MicrophoneBuiltIn', 'BluetoothSCO'];
  const stop = followHeadset((isPlugged) => told.push(isPlugged));
  for (const inputs of [['MicrophoneWired'], ['MicrophoneWired'], []]) {
    mockPhone.inputs = inputs;
    jest.advanceTimersByTime(2000);
  }
  stop();
  mockPhone.inputs = ['MicrophoneWired'];
  jest.advanceTimersByTime(2000);
  expect(told).toEqual([false, true, false]);
  jest.useRealTimers();
});

test('a ringing that has ended is silent, also when it was about to sound', async () => {
  mockPhone.isSilent = false;
  const ringing = shortSound('caliyor');
  ringing.restart();
  ringing.release();
  await settled();
  expect(mockPhone.heard).toEqual([]);
});
