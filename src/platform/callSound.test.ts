import type { AudioMode } from 'expo-audio';
import { DeviceEventEmitter, NativeModules } from 'react-native';
import { createPlayer } from './audio';
// The browser has a module of its own.
import { chooseSpeaker, ring, startCallSound } from './callSound.ts';
import { keepAwake, letSleep } from './keepAwake';

/** Players and calls set the same things of it, and each does so a little after it was asked. */
const mockPhone = {
  mode: 'normal',
  playsOnSilent: false,
  isDisplayOn: false,
  output: '',
  heard: 0,
  isAtEar: false,
  buzzing: [] as number[],
};

const mockSoon = (act: () => void) =>
  new Promise<void>((done) =>
    setTimeout(() => {
      act();
      done();
    }, 5),
  );

// A browser has no native modules.
jest.mock('react-native-web/dist/exports/NativeModules', () => ({
  __esModule: true,
  default: {
    InCallManager: {
      setForceSpeakerphoneOn: (choice: number) => mockSoon(() => choice || Object.assign(mockPhone, { output: 'any' })),
    },
  },
}));
jest.mock('react-native-incall-manager', () => ({
  __esModule: true,
  default: {
    start: () => void mockSoon(() => Object.assign(mockPhone, { mode: 'call', isDisplayOn: true })),
    // So it does on a tablet.
    stop: () => void mockSoon(() => Object.assign(mockPhone, { mode: 'normal', isDisplayOn: true })),
    chooseAudioRoute: (output: string) => mockSoon(() => output && Object.assign(mockPhone, { output })),
    setKeepScreenOn: (isDisplayOn: boolean) => Object.assign(mockPhone, { isDisplayOn }),
    startRingtone: (_sound: string, buzzing: number[]) => Object.assign(mockPhone, { buzzing }),
  },
}));
jest.mock('expo-keep-awake', () => ({ activateKeepAwakeAsync: async () => {}, deactivateKeepAwake: async () => {} }));
jest.mock('expo-audio', () => ({
  AudioModule: {},
  createAudioPlayer: () => ({
    play() {
      mockPhone.heard += 1;
    },
    pause() {},
  }),
  setAudioModeAsync: ({ playsInSilentMode: playsOnSilent, shouldRouteThroughEarpiece: isAtEar }: AudioMode) =>
    mockSoon(() => Object.assign(mockPhone, { mode: 'normal', playsOnSilent, isAtEar })),
}));

const settled = () => new Promise((resolve) => setTimeout(resolve, 100));
const tell = (selectedAudioDevice: string, ...there: string[]) =>
  DeviceEventEmitter.emit('onAudioDeviceChanged', {
    selectedAudioDevice,
    availableAudioDeviceList: JSON.stringify(there),
  });

test('a call keeps the phone in its mode whatever else is played before and during it', async () => {
  const voice = createPlayer({ uri: 'mesaj' });
  voice.play();
  voice.pause();
  const end = startCallSound(true, () => {});
  await settled();
  expect(mockPhone).toMatchObject({ mode: 'call', playsOnSilent: true });

  mockPhone.heard = 0;
  voice.play();
  await settled();
  expect(mockPhone).toMatchObject({ mode: 'call', heard: 1 });

  voice.pause();
  end();
  await settled();
  expect(mockPhone).toMatchObject({ mode: 'normal', playsOnSilent: false });
});

test('a call that ends before it sounds leaves nothing behind', async () => {
  startCallSound(false, () => {})();
  await settled();
  expect(mockPhone).toMatchObject({ mode: 'normal', playsOnSilent: false, isDisplayOn: false });
});

test('only a film or a screen that wants it keeps the display on, during a call and after it', async () => {
  const end = startCallSound(true, () => {});
  await settled();
  expect(mockPhone.isDisplayOn).toBe(false);
  keepAwake('film');
  end();
  await settled();
  expect(mockPhone.isDisplayOn).toBe(true);
  letSleep('film');
});

test('a call says where it is heard, and moves into a headset that is plugged in, until its user wants otherwise', async () => {
  const speaker = jest.fn();
  const end = startCallSound(true, speaker);
  await settled();
  tell('SPEAKER_PHONE', 'SPEAKER_PHONE', 'EARPIECE');
  chooseSpeaker(false);
  await settled();
  expect(mockPhone.output).toBe('EARPIECE');

  chooseSpeaker(true);
  await settled();
  expect(mockPhone.output).toBe('SPEAKER_PHONE');
  tell('SPEAKER_PHONE', 'SPEAKER_PHONE', 'BLUETOOTH', 'EARPIECE');
  await settled();
  expect(mockPhone.output).toBe('any');
  tell('BLUETOOTH', 'SPEAKER_PHONE', 'BLUETOOTH', 'EARPIECE');

  chooseSpeaker(true);
  await settled();
  tell('SPEAKER_PHONE', 'SPEAKER_PHONE', 'BLUETOOTH', 'EARPIECE');
  await settled();
  expect(mockPhone.output).toBe('SPEAKER_PHONE');

  end();
  tell('SPEAKER_PHONE', 'SPEAKER_PHONE');
  expect(speaker.mock.calls).toEqual([[true], [true], [false], [true]]);
  await settled();
});

test('an installed app without the manager leads a call to the ear or the loudspeaker, too', async () => {
  jest.replaceProperty(NativeModules, 'InCallManager', undefined);
  let older!: typeof import('./callSound');
  jest.isolateModules(() => {
    older = require('./callSound.ts');
  });
  const end = older.startCallSound(false, () => {});
  await settled();
  expect(mockPhone).toMatchObject({ playsOnSilent: true, isAtEar: true });
  older.chooseSpeaker(true);
  await settled();
  expect(mockPhone.isAtEar).toBe(false);
  older.chooseSpeaker(false);
  end();
  await settled();
  expect(mockPhone).toMatchObject({ playsOnSilent: false, isAtEar: false });
});

test('a phone buzzes as long as it rings, but its ringtone does not take the sound from a call', async () => {
  const end = startCallSound(true, () => {});
  expect(ring(30)).toBeNull();
  end();
  expect(ring(30)).not.toBeNull();
  await settled();
  expect(mockPhone.buzzing.slice(0, 4)).toEqual([0, 900, 700, 900]);
  expect(mockPhone.buzzing.reduce((sum, ms) => sum + ms)).toBeGreaterThanOrEqual(30_000);
});
