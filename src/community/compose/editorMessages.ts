/** What the editor's page tells the app. */
export type EditorMessage =
  | { type: 'ready' }
  | { type: 'cancel' }
  | { type: 'done'; data: string; width: number; height: number; state: unknown };

/** Longer sides are made smaller by the page. Pixels. */
const MAX_OUT = 2160;

const KNOWN = /^image\/(?:jpeg|jpg|png|webp)$/i;

const side = (value: unknown): number => (typeof value === 'number' && value > 0 ? value : 0);

/** Null for a message that says nothing to the app. */
export function editorMessage(text: string): EditorMessage | null {
  let message: Record<string, unknown> | null;
  try {
    message = JSON.parse(text);
  } catch {
    return null;
  }
  if (message?.type === 'ready' || message?.type === 'cancel') return { type: message.type };
  if (message?.type !== 'done' || typeof message.data !== 'string') return null;
  const { data, width, height, state = null } = message;
  // A data address, or its content alone.
  const content = (data as string).slice((data as string).indexOf(',') + 1);
  return { type: 'done', data: content, width: side(width), height: side(height), state };
}

/** Hands a photo to the page, with the state of its last edit. */
export const openMessage = (data: string, type: string, state: unknown): string =>
  JSON.stringify({
    type: 'open',
    src: `data:${KNOWN.test(type) ? type : 'image/jpeg'};base64,${data}`,
    state: state ?? null,
    maxOut: MAX_OUT,
  });
