import type { CallRecord, CallSignalPayload, IceCandidateRecord } from '@/api/records/calls';

const ANSWERED_ELSEWHERE = 'Başka bir yerde yanıtlandı';
const OVER = 'Arama sona erdi';
const CANCELLED = 'Arama iptal edildi';
const DECLINED = 'Arama reddedildi';
const MISSED = 'Cevapsız arama';
const BUSY = 'Meşgul — başka bir görüşmede';
const LINE_LOST = 'Bağlantı koptu';

export const END_TEXT = {
  answeredElsewhere: ANSWERED_ELSEWHERE,
  over: OVER,
  cancelled: CANCELLED,
  declined: DECLINED,
  missed: MISSED,
  busy: BUSY,
  lineLost: LINE_LOST,
  noPath: 'Bağlantı kurulamadı. Ağınız doğrudan bağlantıya izin vermiyor olabilir.',
} as const;

/** Tells the caller or the callee why the call is over. */
export function endTextFor(status: string, endReason: string | null | undefined, role: CallRecord['role']): string {
  const isCaller = role === 'caller';
  if (endReason === 'stale') return LINE_LOST;
  if (endReason === 'blocked' || endReason === 'suspended') return OVER;
  switch (status) {
    case 'declined':
      return DECLINED;
    case 'missed':
      return isCaller ? 'Cevap yok' : MISSED;
    case 'cancelled':
      return isCaller ? CANCELLED : MISSED;
    case 'busy':
      return BUSY;
    case 'failed':
      return 'Bağlantı kurulamadı';
    default:
      return OVER;
  }
}

type Payload = CallSignalPayload | null | undefined;

/** Newer apps send lists, older ones a single candidate. */
export function candidatesOf(payload: Payload): IceCandidateRecord[] {
  if (Array.isArray(payload?.c)) return payload.c;
  return typeof payload?.candidate === 'string' ? [payload] : [];
}

/** Camera and microphone of the other side. Both are on unless the signal says otherwise. */
export function peerStateOf(payload: Payload): { cam: boolean; mic: boolean } {
  const { cam, camera, mic, muted } = payload ?? {};
  return { cam: (cam ?? camera) !== false, mic: mic === undefined ? muted !== true : mic !== false };
}
