/*
 * Holds the Turkish wording and the small rules for material requests. One list of filters serves
 * both as the check for a valid filter key and as the source of the empty-list texts. The ordered
 * steps fix the course of a request from pending to received, while the action tables say how an
 * action is worded, which status follows it and which quantity it sets. The quantity helpers
 * propose, round and compare amounts. No state is kept here: the functions work from their
 * arguments and these constants.
 */
import { formatQty } from '@/api/formatters';
import type {
  MaterialRequestFilter,
  MaterialRequestItem,
  MaterialRequestStatus,
  ProductHit,
  RequestAction,
} from '@/api/records/operations';

// Lists ----------------------------------------------------------------------

interface FilterWords {
  key: MaterialRequestFilter;
  label: string;
  /** Begins the title of the empty list: "Onay bekleyen talep yok". */
  empty: string;
  /**
   * Stands below the title of the empty list, unless a search text is set: then `emptyCopy` names
   * the search instead.
   */
  text: string;
}

/**
 * Shared by the `all` entry and by the fallback in `emptyCopy`, so both say the same.
 */
const ALL_TEXT = 'Şubelerin depodan istediği malzemeler burada listelenir.';

export const REQUEST_FILTERS: readonly FilterWords[] = [
  {
    key: 'open',
    label: 'Açık',
    empty: 'Açık',
    text: 'Onay bekleyen, hazırlanan ya da yoldaki talepler burada görünür.',
  },
  {
    key: 'pending',
    label: 'Onay bekliyor',
    empty: 'Onay bekleyen',
    text: 'Yeni gönderilen talepler onaylanana kadar burada durur.',
  },
  {
    key: 'approved',
    label: 'Onaylandı',
    empty: 'Onaylanmış',
    text: 'Onaylanıp henüz hazırlanmaya başlanmamış talepler burada görünür.',
  },
  {
    key: 'preparing',
    label: 'Hazırlanıyor',
    empty: 'Hazırlanan',
    text: 'Depoda hazırlanmakta olan talepler burada görünür.',
  },
  {
    key: 'shipped',
    label: 'Sevk edildi',
    empty: 'Yolda',
    text: 'Sevk edilip henüz teslim alınmamış talepler burada görünür.',
  },
  { key: 'overdue', label: 'Gecikmiş', empty: 'Gecikmiş', text: 'İhtiyaç tarihi geçmiş açık talep bulunmuyor.' },
  {
    key: 'received',
    label: 'Teslim alındı',
    empty: 'Teslim alınmış',
    text: 'Şubeye ulaşıp teslim alınan talepler burada görünür.',
  },
  {
    key: 'rejected',
    label: 'Reddedildi',
    empty: 'Reddedilmiş',
    text: 'Reddedilen talepler ret nedeniyle birlikte burada görünür.',
  },
  { key: 'cancelled', label: 'İptal', empty: 'İptal edilmiş', text: 'İptal edilen talepler burada görünür.' },
  { key: 'all', label: 'Tümü', empty: '', text: ALL_TEXT },
];

/**
 * Checks an untyped value against the keys listed above, so a filter that exists in the type but
 * is missing from the list is refused. Null and undefined give false.
 */
export const isRequestFilter = (value: unknown): value is MaterialRequestFilter =>
  REQUEST_FILTERS.some(({ key }) => key === value);

/** What an empty list says. */
export function emptyCopy(filter: MaterialRequestFilter, search: string, urgent: boolean) {
  // A search text outranks both the filter and the urgent switch, because the reader then needs to
  // know what was searched for.
  if (search) {
    return {
      title: 'Eşleşen talep yok',
      text: `“${search}” için sonuç bulunamadı. Talep numarası, şube, kişi ya da ürün adıyla arayın.`,
    };
  }
  const words = REQUEST_FILTERS.find(({ key }) => key === filter);
  // A filter without opening words, or one that is not in the list, gets a whole title of its own
  // instead of one put together from parts.
  if (!words?.empty) return { title: urgent ? 'Acil talep yok' : 'Henüz talep yok', text: ALL_TEXT };
  // For example, `pending` with `urgent` gives "Onay bekleyen acil talep yok", and without it
  // "Onay bekleyen talep yok".
  return { title: `${words.empty} ${urgent ? 'acil ' : ''}talep yok`, text: words.text };
}

// Steps and actions ----------------------------------------------------------

/** The steps of a request, until its goods are in the branch. */
export const REQUEST_STEPS: readonly { status: MaterialRequestStatus; label: string }[] = [
  { status: 'pending', label: 'Talep edildi' },
  { status: 'approved', label: 'Onaylandı' },
  { status: 'preparing', label: 'Hazırlandı' },
  { status: 'shipped', label: 'Sevk edildi' },
  { status: 'received', label: 'Teslim alındı' },
];

interface ActionWords {
  label: string;
  /** Heads the sheet in which the action is confirmed. */
  title: string;
  confirm: string;
  /** The status that the request has afterwards. */
  status: MaterialRequestStatus;
  /** The quantity that the action sets on each line. */
  qty?: 'approved_qty' | 'shipped_qty' | 'received_qty';
  noteLabel: string;
  /**
   * Set for `reject` alone, whose note is the reason that the branch is told.
   */
  noteRequired?: boolean;
  danger?: boolean;
}

const NOTE = 'Not (isteğe bağlı)';

/**
 * The `Record` type demands an entry for each action, so a new `RequestAction` does not compile
 * until it is worded here. Approving, shipping and receiving name a `qty`; the other three leave
 * it out because they set no line quantities.
 */
export const ACTIONS: Record<RequestAction, ActionWords> = {
  approve: {
    label: 'Onayla',
    title: 'Talebi onayla',
    confirm: 'Onayla',
    status: 'approved',
    qty: 'approved_qty',
    noteLabel: NOTE,
  },
  reject: {
    label: 'Reddet',
    title: 'Talebi reddet',
    confirm: 'Reddet',
    status: 'rejected',
    noteLabel: 'Ret nedeni',
    noteRequired: true,
    danger: true,
  },
  prepare: {
    label: 'Hazırlanıyor',
    title: 'Hazırlanıyor olarak işaretle',
    confirm: 'Hazırlanıyor',
    status: 'preparing',
    noteLabel: NOTE,
  },
  ship: {
    label: 'Sevk et',
    title: 'Talebi sevk et',
    confirm: 'Sevk et',
    status: 'shipped',
    qty: 'shipped_qty',
    noteLabel: NOTE,
  },
  receive: {
    label: 'Teslim al',
    title: 'Talebi teslim al',
    confirm: 'Teslim al',
    status: 'received',
    qty: 'received_qty',
    noteLabel: NOTE,
  },
  cancel: {
    label: 'İptal et',
    title: 'Talebi iptal et',
    confirm: 'İptal et',
    status: 'cancelled',
    noteLabel: NOTE,
    danger: true,
  },
};

export const ACTION_HINTS: Record<RequestAction, string> = {
  approve: 'Onaylanan miktarları gerekirse düzeltin. Şube bilgilendirilir.',
  reject: 'Talep reddedilir; ret nedeni şubeye bildirilir.',
  prepare: 'Talep “Hazırlanıyor” durumuna geçer.',
  ship: 'Sevk edilen miktarlar, depo tanımlıysa depo stoğundan düşülür.',
  receive: 'Teslim alınan miktarlar şube stoğuna eklenir; sevk edilenden farklıysa fark işaretlenir.',
  cancel: 'Talep iptal edilir ve artık işlenmez.',
};

/** First what moves a request on, then what ends it. */
export const ACTION_ORDER: readonly RequestAction[] = ['approve', 'prepare', 'ship', 'receive', 'reject', 'cancel'];

// Quantities -----------------------------------------------------------------

/** What an action proposes for a line. A recorded 0 stays 0. */
export function defaultQty(action: RequestAction, item: MaterialRequestItem): number {
  // With 10 requested and 8 approved, 8 is proposed for shipping. An approved quantity of null
  // falls back to 10, but an approved 0 proposes 0, which `||` would turn into 10.
  if (action === 'ship') return item.approved_qty ?? item.quantity;
  if (action === 'receive') return item.shipped_qty ?? item.quantity;
  return item.quantity;
}

/**
 * Keeps four decimals, which removes the residue of binary fractions: 0.1 + 0.2 comes out as 0.3
 * and not as 0.30000000000000004.
 */
export const roundQty = (quantity: number): number => Math.round(quantity * 10_000) / 10_000;

/** The quantity as one would type it. */
export const qtyInput = (quantity: number): string => String(roundQty(quantity)).replace('.', ',');

/** How far a received quantity is from the shipped one: "−0,5 kg", or null when both are the same. */
export function differenceText(received: number | null, shipped: number | null, unit: string): string | null {
  // Null means that no quantity was recorded. It must not count as 0, or a line not yet received
  // would show its whole amount as missing.
  if (received === null || shipped === null) return null;
  const difference = received - shipped;
  // Subtracting decimals can leave a tiny remainder, such as 0.1 + 0.2 against 0.3, so anything
  // within this tolerance counts as equal.
  if (Math.abs(difference) <= 1e-9) return null;
  // The amount is formatted without its sign, which is put in front here: 12 received of 10
  // shipped gives "+" and the formatted 2.
  return `${difference > 0 ? '+' : '−'}${formatQty(Math.abs(difference), unit)}`;
}

/** What the branch has of a product. */
export function stockChip(stock: ProductHit['stock'], unit: string | null): { label: string; tone: string } | null {
  if (!stock) return null;
  // Returns before the quantity is formatted, so this chip shows no amount, whatever `quantity`
  // holds.
  if (stock.status === 'out') return { label: 'Stokta yok', tone: 'bad' };
  const amount = formatQty(stock.quantity, unit);
  return stock.status === 'low'
    ? { label: `Az: ${amount}`, tone: 'warn' }
    : { label: `Stok: ${amount}`, tone: 'muted' };
}
