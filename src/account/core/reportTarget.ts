import { router } from 'expo-router';
import { create } from 'zustand';
import { useSession, whenSignedOut } from '@/api/sessionStore';
import { kv } from '@/api/storage';

const TYPES = ['user', 'message', 'group', 'post', 'comment', 'profile', 'page'] as const;

/** What somebody reports. */
export interface ReportTarget {
  type: (typeof TYPES)[number];
  /** The person reported, or the author of what is reported. */
  userId?: number;
  conversationId?: number;
  messageId?: number;
  /** A post, a comment, a profile or a business page. */
  targetId?: number;
  name: string;
  avatar?: string | null;
}

type Param = string | string[] | undefined;
type ReportParam = 't' | 'u' | 'c' | 'm' | 'id' | 'ad' | 'av';

/** Opens the report sheet over the screen. */
export function openReport({ type, userId, conversationId, messageId, targetId, name, avatar }: ReportTarget): void {
  const id = (value: number | undefined) => (value ? String(value) : undefined);
  const params: Record<ReportParam, string | undefined> = {
    t: type,
    u: id(userId),
    c: id(conversationId),
    m: id(messageId),
    id: id(targetId),
    ad: name,
    av: avatar || undefined,
  };
  const given = Object.fromEntries(Object.entries(params).filter(([, value]) => value !== undefined));
  router.push({ pathname: '/bildir', params: given });
}

const NAMELESS: Partial<Record<ReportTarget['type'], string>> = { group: 'Grup', page: 'İşletme sayfası' };

/** Reads the target back from the report sheet's route. */
export function targetFromParams(params: Partial<Record<ReportParam, Param>>): ReportTarget | null {
  const text = (name: ReportParam) => {
    const value = params[name];
    return (Array.isArray(value) ? value[0] : value) ?? '';
  };
  const id = (name: ReportParam) => {
    const value = Number(text(name));
    return Number.isFinite(value) && value > 0 ? value : undefined;
  };
  const type = TYPES.find((known) => known === text('t'));
  if (!type) return null;
  return {
    type,
    userId: id('u'),
    conversationId: id('c'),
    messageId: id('m'),
    targetId: id('id'),
    name: text('ad') || (NAMELESS[type] ?? 'Kullanıcı'),
    avatar: text('av') || null,
  };
}

/** Cache key of the user's own reports. */
export const MY_REPORTS_KEY = ['my-reports'] as const;

const UNSEEN_KEY = 'mirelo_report_unseen';
/** Whose reports they are: several people may use the phone. */
const OWNER_KEY = 'mirelo_report_unseen_of';

const ownId = () => useSession.getState().me?.user.id;

function storedUnseen(): number {
  const count = Number(kv.getString(UNSEEN_KEY));
  const isOwn = kv.getString(OWNER_KEY) === String(ownId());
  return isOwn && Number.isFinite(count) && count > 0 ? count : 0;
}

/** Reports decided since the user last looked at the list of their own. */
export const useReportUnseen = create<{ n: number }>()(() => ({ n: storedUnseen() }));

useSession.subscribe((now, before) => {
  if (now.me?.user.id !== before.me?.user.id) useReportUnseen.setState({ n: storedUnseen() });
});
// The number stays on the phone, for the same person's next visit.
whenSignedOut(() => useReportUnseen.setState({ n: 0 }));

export function setReportUnseen(value: number): void {
  const n = Math.max(0, Math.floor(value));
  useReportUnseen.setState({ n });
  kv.set(OWNER_KEY, String(ownId()));
  if (n) kv.set(UNSEEN_KEY, String(n));
  else kv.remove(UNSEEN_KEY);
}

export const bumpReportUnseen = (): void => setReportUnseen(useReportUnseen.getState().n + 1);
