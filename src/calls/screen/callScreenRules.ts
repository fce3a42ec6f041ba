/*
 * Derives from a call's state what the screens say and show: the status line, whether the other
 * side's camera or shared screen can be seen, and the list of problems. These are pure functions
 * of their arguments; the time is passed in too.
 */
import { formatClock } from '@/api/formatters';
import type { CallPhase, CallView } from '../core/callStore';

/**
 * A call that is reconnecting still counts, so pictures stay up during a short loss of connection.
 */
export const isInCall = (phase: CallPhase): boolean => phase === 'active' || phase === 'reconnecting';

const STATUS: Partial<Record<CallPhase, string>> = {
  media: 'Hazırlanıyor…',
  calling: 'Aranıyor…',
  ringing: 'Çalıyor…',
  connecting: 'Bağlanıyor…',
  reconnecting: 'Bağlantı zayıf, yeniden bağlanıyor…',
};

export function statusText({ phase, kind, connectedAt, endText }: CallView, now: number): string {
  if (phase === 'incoming') return kind === 'video' ? 'Gelen görüntülü arama' : 'Gelen sesli arama';
  // Both times are in milliseconds: connected at 10000 and now 75000 gives 65 seconds. Without a
  // start time the clock shows zero.
  if (phase === 'active') return formatClock(connectedAt === null ? 0 : (now - connectedAt) / 1000);
  // STATUS has no entry for 'ended', so endText appears there, or nothing if it is missing.
  return STATUS[phase] ?? endText ?? '';
}

/** The other side's picture can be shown. */
export const hasPeerVideo = ({ kind, remoteUrl, peerCam, phase }: CallView): boolean =>
  kind === 'video' && remoteUrl !== null && peerCam && isInCall(phase);

/** The other side's screen can be shown. */
export const isViewing = ({ phase, peerShare, screenUrl }: CallView): boolean =>
  isInCall(phase) && peerShare?.on === true && screenUrl !== null;

/** The problems that the screen mentions. */
export function callNotes({ phase, netWarn, peerMic, peerShare, screenUrl }: CallView): string[] {
  const notes: [boolean, string][] = [
    [netWarn, 'Bağlantı yavaş'],
    [phase === 'active' && !peerMic, 'Karşı tarafın mikrofonu kapalı'],
    [isInCall(phase) && peerShare?.on === true && screenUrl === null, 'Karşı tarafın ekranı yükleniyor…'],
  ];
  // The order of the list is the order on screen. CallLayout uses each text as its React key, so
  // no two may be equal.
  return notes.filter(([holds]) => holds).map(([, text]) => text);
}
