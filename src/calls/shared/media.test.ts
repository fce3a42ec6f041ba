import type { MediaStream } from '@/platform/webrtc';
// The browser has a module of its own.
import { captureCamera, captureScreen, turnCamera } from '@/platform/webrtc.tsx';
import { isRefusal, mediaMessage } from './media';

/**
 * Jest lifts `jest.mock` above the imports, and its factory may use outer variables only if their
 * names start with "mock". The failures are read at call time, so each test can set its own first.
 */
const mockFailures: Record<string, object> = {};

jest.mock('react-native-webrtc', () => ({
  mediaDevices: {
    getUserMedia: () => Promise.reject(mockFailures.camera),
    getDisplayMedia: () => Promise.reject(mockFailures.screen),
  },
}));

const camera = { facing: 'user', width: 640, height: 480, frameRate: 24 } as const;
/**
 * Resolves with the error itself, so that it can be inspected.
 */
const failureOf = (capture: Promise<unknown>): Promise<unknown> => capture.catch((error: unknown) => error);

// The package fails with plain records.
test('who refuses their screen is told of no fault, and everybody else is', async () => {
  mockFailures.screen = { name: 'Error', message: 'NotAllowedError' };
  expect(isRefusal(await failureOf(captureScreen(1)))).toBe(true);
  mockFailures.screen = { name: 'Error', message: 'AbortError' };
  expect(isRefusal(await failureOf(captureScreen(1)))).toBe(false);
});

test('a camera that does not open says why, and never in the words of the package', async () => {
  mockFailures.camera = { name: 'SecurityError', message: 'Permission denied.' };
  expect(mediaMessage(await failureOf(captureCamera(camera)), true)).toMatch(/^Kamera ve mikrofon izni gerekli/);
  // `mediaMessage` shows an error's own message if it has one, so the package's "AbortError" must
  // be gone before it gets there.
  mockFailures.camera = { name: 'DOMException', message: 'AbortError' };
  expect(mediaMessage(await failureOf(captureCamera(camera)), true)).toBe('Kamera ya da mikrofon açılamadı.');
});

test('the other camera sends a picture of the same size', async () => {
  const applyConstraints = jest.fn(async () => {});
  // New constraints replace the old set entirely, so size and frame rate must be passed along
  // again.
  const wished = { facingMode: 'user', width: 640, height: 480, frameRate: 24 };
  const track = { getConstraints: () => wished, applyConstraints };
  await turnCamera({ getVideoTracks: () => [track] } as unknown as MediaStream, 'environment');
  expect(applyConstraints).toHaveBeenCalledWith({ ...wished, facingMode: 'environment' });
});
