import { getJSON, kv, setJSON } from '@/api/storage';

const KEY = 'camera.errand.v1';
/** Whoever comes back later has something else in mind. */
const LIFE_MS = 600_000;

/** A photo that is being taken for a conversation. */
export interface CameraErrand {
  conversationId: number;
  since: number;
}

/** Runs while the camera is open. A phone with little memory ends the app meanwhile; the errand then outlives it. */
export async function onErrand<T>(conversationId: number, take: () => Promise<T>): Promise<T> {
  setJSON(KEY, { conversationId, since: Date.now() } satisfies CameraErrand);
  try {
    return await take();
  } finally {
    forgetErrand();
  }
}

/** The errand during which the app was ended. */
export function brokenErrand(): CameraErrand | null {
  const errand = getJSON<CameraErrand | null>(KEY, null);
  return errand && Date.now() - errand.since < LIFE_MS ? errand : null;
}

export const forgetErrand = (): void => kv.remove(KEY);
