import { createPlayer, hasWirelessHeadset, startRecording } from './audio';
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

test('a phone on silent plays voice messages, but does not chime', async () => {
  const chime = shortSound('kisa');
  chime.restart();
  await settled();
  expect(mockPhone.heard).toEqual([]);

  const voice = createPlayer({ uri: 'mesaj' });
  voice.play();
  await settled();
  voice.pause();
  await settled();
  chime.restart();
  await settled();
  expect(mockPhone.heard).toEqual(['mesaj']);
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

test.each([
  ['a plugged-in headset', ['MicrophoneBuiltIn', 'MicrophoneWired'], false],
  ['a wireless headset', ['MicrophoneBuiltIn', 'BluetoothSCO'], true],
])('%s needs a permission of its own: %s, %s', (_, inputs, isWireless) => {
  mockPhone.inputs = inputs;
  expect(hasWirelessHeadset()).toBe(isWireless);
});

test('a ringing that has ended is silent, also when it was about to sound', async () => {
  mockPhone.isSilent = false;
  const ringing = shortSound('caliyor');
  ringing.restart();
  ringing.release();
  await settled();
  expect(mockPhone.heard).toEqual([]);
});
