import type { CallLink } from '@/calls/direct/callManager';
import { notificationTapHref, type PushPayload } from './pushRoutes';

export interface PushToast {
  title: string;
  body?: string;
  /** Milliseconds on screen. */
  duration: number;
  label: string;
  /** Without a route the toast only tells. */
  route: string | null;
  /** Goes back to a screen of this route that is already open. */
  reuse?: boolean;
}

/** One thing that the app does because of a push. */
export type PushEffect =
  | { do: 'resync' }
  | { do: 'forgetMessages'; conversation: number; ids: number[] }
  | { do: 'clearNotices'; conversation: number }
  | { do: 'openCall'; call: CallLink }
  | { do: 'endCall'; id: number }
  | { do: 'refreshBusiness'; names: string[] }
  | { do: 'refreshCommunity' }
  | { do: 'countReport' }
  | { do: 'vibrate' }
  | { do: 'celebrate'; subtitle: string; badge?: string }
  | { do: 'toast'; toast: PushToast };

const DELETED_MAX = 100;

/** Null for 0 and for texts that are no number. */
const numberIn = (text: string | undefined): number | null => {
  const value = Number(text);
  return Number.isFinite(value) && value !== 0 ? value : null;
};

/** The messages that a notice of deletion names. */
export function deletedIds({ ids, id }: PushPayload): number[] {
  return (ids || id || '')
    .split(',')
    .map((piece) => Number(piece.trim()))
    .filter((value) => Number.isInteger(value) && value > 0)
    .slice(0, DELETED_MAX);
}

/** The call of a notice, or null when it names none. */
export function callIn(payload: PushPayload, name: string | undefined): CallLink | null {
  const id = numberIn(payload.call);
  if (id === null) return null;
  return {
    id,
    conversationId: numberIn(payload.conv) ?? undefined,
    kind: payload.kind === 'video' ? 'video' : 'audio',
    name: (name ?? '').replace(/ arıyor$/, ''),
    navigate: true,
  };
}

const REFRESHED_BY_CATEGORY: Readonly<Record<string, string[]>> = {
  stock: ['stock', 'stock-item'],
  material_requests: ['material-requests', 'material-request'],
};

const resync: PushEffect = { do: 'resync' };
const business = (...names: string[]): PushEffect => ({ do: 'refreshBusiness', names });

/** The effects of a push, in order. */
export function pushEffects(payload: PushPayload, personal: boolean): PushEffect[] {
  const inFront = payload.foreground === 'true';
  const toast = (fallback: string, duration: number, label: string, route: string | null, reuse?: boolean) => {
    const { title, body } = payload;
    const shown: PushToast = { title: title || fallback, duration, label, route };
    if (body) shown.body = body;
    if (reuse) shown.reuse = true;
    return { do: 'toast', toast: shown } as const;
  };
  const onlyInFront = (...effects: PushEffect[]) => (inFront ? effects : []);
  const tapRoute = () => notificationTapHref(payload, personal);

  switch (payload.type) {
    case 'message_deleted': {
      const conversation = numberIn(payload.conv);
      if (conversation === null) return [resync];
      const ids = deletedIds(payload);
      const forget: PushEffect[] = ids.length ? [{ do: 'forgetMessages', conversation, ids }] : [];
      return [...forget, { do: 'clearNotices', conversation }, resync];
    }
    case 'call': {
      const call = callIn(payload, payload.body);
      return call ? [{ do: 'openCall', call }] : [];
    }
    case 'call_end': {
      const id = numberIn(payload.call);
      return id === null ? [resync] : [{ do: 'endCall', id }, resync];
    }
    case 'table_call':
      return [
        business('table-calls', 'inbox', 'summary'),
        ...onlyInFront({ do: 'vibrate' }, toast('Mirelo', 5000, 'Görüntüle', tapRoute())),
      ];
    case 'table_call_ack':
      return [business('table-calls', 'inbox', 'summary')];
    case 'notification': {
      const more = REFRESHED_BY_CATEGORY[payload.category ?? ''] ?? [];
      return [
        business('notifications', 'notifications-unread', 'inbox', 'summary', ...more),
        ...onlyInFront(toast('Mirelo', 5000, 'Aç', tapRoute())),
      ];
    }
    case 'z_report':
      return [
        business('z-reports', 'summary', 'reports-today'),
        ...onlyInFront(toast('Mirelo', 5000, 'Raporu aç', tapRoute())),
      ];
    case 'report_update': {
      if (payload.status !== 'resolved') return [business('my-reports')];
      // Shown even if the app was in the background, because the user waits for it.
      const told = toast('Bildiriminiz sonuçlandı', 5000, 'Gör', '/bildirimlerim');
      told.toast.body ??= 'Sonucu Bildirimlerim bölümünde görebilirsiniz.';
      return [business('my-reports'), { do: 'countReport' }, told];
    }
    case 'community':
      return [{ do: 'refreshCommunity' }, ...onlyInFront(toast('Topluluk', 4000, 'Aç', tapRoute()))];
    case 'badge_earned': {
      const subtitle = payload.name || payload.title || 'Yeni rozet';
      return onlyInFront({ do: 'celebrate', subtitle, badge: payload.badge || undefined });
    }
    case 'watch_invite':
      return [...onlyInFront(toast('Birlikte izlemeye davet', 6000, 'Katıl', tapRoute(), true)), resync];
    case 'space_bot':
      return onlyInFront(toast('Topluluk', 6000, 'Aç', tapRoute()));
    case 'space_event':
      return onlyInFront(toast('Buluşma', 6000, 'Aç', tapRoute()));
    default:
      return [resync];
  }
}
