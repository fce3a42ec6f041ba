import type { IceCandidateRecord, IceServer } from '@/api/records/calls';
import type { Lifetime } from './lifetime';

/** Used until the server sends its own. */
export const DEFAULT_ICE_SERVERS: readonly IceServer[] = [{ urls: ['stun:stun.l.google.com:19302'] }];

/** Credentials are renewed this long before they end. */
const REFRESH_EARLY_S = 300;
const REFRESH_MIN_S = 60;

/** After how many milliseconds servers with this lifetime (in seconds) are replaced; null for never. */
export function refreshDelay(ttl: unknown): number | null {
  if (typeof ttl !== 'number' || !(ttl > 0)) return null;
  return Math.max(REFRESH_MIN_S, ttl - REFRESH_EARLY_S) * 1000;
}

interface FoundCandidate extends IceCandidateRecord {
  toJSON?(): object;
}

/** A candidate as it is sent. */
function candidateRecord(candidate: FoundCandidate): IceCandidateRecord {
  if (candidate.toJSON) return candidate.toJSON();
  return { candidate: candidate.candidate, sdpMid: candidate.sdpMid, sdpMLineIndex: candidate.sdpMLineIndex };
}

const BATCH_MS = 160;
const BATCH_MAX = 30;

/** Collects the own candidates for a moment, so that a few requests carry them all. */
export class CandidateBatch {
  private waiting: IceCandidateRecord[] = [];

  constructor(
    private readonly life: Lifetime,
    private readonly send: (candidates: IceCandidateRecord[]) => void,
  ) {}

  add(candidate: FoundCandidate): void {
    if (!this.waiting.length) this.life.after(BATCH_MS, () => this.flush());
    this.waiting.push(candidateRecord(candidate));
  }

  private flush(): void {
    while (this.waiting.length) this.send(this.waiting.splice(0, BATCH_MAX));
  }
}
