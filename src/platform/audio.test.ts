import { createPlayer } from './audio';
// The browser has a module of its own.
import { createShortSound } from './shortSounds.ts';

const mockModes: string[] = [];
const mockPlayer = { play() {}, pause() {}, seekTo: async () => {} };
jest.mock('expo-audio', () => ({
  AudioModule: {},
  createAudioPlayer: () => mockPlayer,
  setAudioModeAsync: async ({ interruptionMode }: { interruptionMode: string }) =>
    void mockModes.push(interruptionMode),
}));

test('the music of other apps plays on, lowered only while a voice message is heard', () => {
  createShortSound(1, 0.25);
  const voice = createPlayer({ uri: 'ses.m4a' });
  voice.play();
  voice.pause();
  expect(mockModes).toEqual(['mixWithOthers', 'duckOthers', 'mixWithOthers']);
});
