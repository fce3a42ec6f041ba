const PERMISSION_WAY = 'Ayarlar → Uygulamalar → Mirelo → İzinler.';

/** Tells why microphone or camera did not open. */
export function mediaMessage(error: unknown, video: boolean): string {
  const { name, message } = error instanceof Error ? error : { name: '', message: '' };
  if (name === 'NotAllowedError' || name === 'SecurityError')
    return `${video ? 'Kamera ve mikrofon' : 'Mikrofon'} izni gerekli. ${PERMISSION_WAY}`;
  if (message && message !== 'mic') return message;
  return video ? 'Kamera ya da mikrofon açılamadı.' : 'Mikrofon açılamadı.';
}

/** Whoever refuses their screen needs no message about it. */
export const isRefusal = (error: unknown): boolean =>
  error instanceof Error && (error.name === 'NotAllowedError' || /notallowed/i.test(error.message));

/** Some senders cut the last line break off, and no stack reads a description without it. */
export const sdpOf = (payload: { sdp?: string } | null | undefined): string => {
  const sdp = payload?.sdp ?? '';
  return sdp.endsWith('\r\n') ? sdp : `${sdp}\r\n`;
};
