import type { CallRecord, CallSignalPayload, IceCandidateRecord } from '@/api/records/calls';

export const END_TEXT = {
  answeredElsewhere: 'Başka bir yerde yanıtlandı',
  over: 'Arama sona erdi',
  cancelled: 'Arama iptal edildi',
  declined: 'Arama reddedildi',
  missed: 'Cevapsız arama',
  busy: 'Meşgul — başka bir görüşmede',
  lineLost: 'Bağlantı koptu',
  noPath: 'Bağlantı kurulamadı. Ağınız doğrudan bağlantıya izin vermiyor olabilir.',
} as const;

const TEXT_BY_STATUS: Partial<Record<string, string>> = {
  declined: END_TEXT.declined,
  missed: END_TEXT.missed,
  cancelled: END_TEXT.missed,
  busy: END_TEXT.busy,
  failed: 'Bağlantı kurulamadı',
};
const CALLER_TEXT_BY_STATUS: typeof TEXT_BY_STATUS = {
  ...TEXT_BY_STATUS,
  missed: 'Cevap yok',
  cancelled: END_TEXT.cancelled,
};

/** Tells the caller or the callee why the call is over. */
export function endTextFor(status: string, endReason: string | null | undefined, role: CallRecord['role']): string {
  if (endReason === 'stale') return END_TEXT.lineLost;
  if (endReason === 'blocked' || endReason === 'suspended') return END_TEXT.over;
  return (role === 'caller' ? CALLER_TEXT_BY_STATUS : TEXT_BY_STATUS)[status] ?? END_TEXT.over;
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
