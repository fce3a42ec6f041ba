import type { SpaceMessage } from '@/api/records/spaces';
import type { PickedMedia } from '@/platform/pickers';

/** Seconds that the picker offers, and a little more that its cut may leave. */
export const VIDEO_SECONDS = 60;
const VIDEO_MAX_MS = 61_000;
const VIDEO_MAX_BYTES = 38 * 1024 * 1024;

/** Why a video cannot be posted: title and text of the notice. */
export function videoProblem({ durationMs, size }: Pick<PickedMedia, 'durationMs' | 'size'>): [string, string] | null {
  if (durationMs > VIDEO_MAX_MS) return ['Video çok uzun', 'En çok 60 saniyelik bir video seç.'];
  if ((size ?? 0) > VIDEO_MAX_BYTES) return ['Video çok büyük', 'En çok 38 MB olabilir.'];
  return null;
}

/** The place that a clip's tile shows: only the first two, and only with votes. */
export const rankOf = (index: number, { votes_count }: Pick<SpaceMessage, 'votes_count'>): number | null =>
  index < 2 && votes_count > 0 ? index + 1 : null;

export const allVotes = (clips: readonly SpaceMessage[]): number =>
  clips.reduce((sum, { votes_count }) => sum + votes_count, 0);

const ENTITIES: Record<string, string> = { '&': '&amp;', '"': '&quot;', '<': '&lt;', '>': '&gt;' };

/** A black page with one film, which begins by itself. */
export const filmPage = (address: string): string => `<!doctype html>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>html, body { margin: 0; height: 100%; background: #000 } video { width: 100%; height: 100%; object-fit: contain }</style>
<video src="${address.replace(/[&"<>]/g, (sign) => ENTITIES[sign]!)}" controls autoplay playsinline></video>`;
