import type { SharePayload } from '@/api/records/calls';
import type { ShareInfo } from '../core/screenShareModel';

const positive = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : null;

/** What the other side's signal, or the server's record of the call, says about its shared screen. */
export function shareInfoOf(payload: SharePayload | null | undefined): ShareInfo {
  const stream = typeof payload?.stream === 'string' ? payload.stream : null;
  const on = payload != null && payload.on !== false && (payload.on === true || stream !== null);
  return {
    on,
    stream: on ? stream : null,
    mode: payload?.mode === 'text' ? 'text' : 'film',
    width: on ? positive(payload.width) : null,
    height: on ? positive(payload.height) : null,
    fps: on ? positive(payload.fps) : null,
    audio: on && payload.audio === true,
  };
}

/** Clearly wider than high: a nearly square screen stays upright. */
export const isLandscapeShare = ({ width, height }: Pick<ShareInfo, 'width' | 'height'>): boolean =>
  Boolean(width && height && width > 1.05 * height);
