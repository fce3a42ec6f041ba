import type { CardKind, ConversationKind, MessageCard } from '@/api/records/chat';
import { ROUTES } from '@/business/core/bizRoutes';
import { colors } from '@/ui/theme';

export interface CardKindInfo {
  kind: CardKind;
  label: string;
  /** What the search field asks for. */
  hint: string;
}

/** The business records that can be shared, in the order in which they are offered. */
export const CARD_KINDS: readonly CardKindInfo[] = [
  { kind: 'material_request', label: 'Malzeme talebi', hint: 'Talep no ya da not' },
  { kind: 'stock', label: 'Stok kalemi', hint: 'Ürün adı' },
  { kind: 'receipt', label: 'Fiş / sipariş', hint: 'Fiş no' },
  { kind: 'z_report', label: 'Z raporu', hint: 'Z no ya da tarih' },
  { kind: 'table_call', label: 'Masa çağrısı', hint: 'Masa' },
  { kind: 'loyalty_customer', label: 'Sadakat müşterisi', hint: 'Telefon numarasının tamamı' },
];

export const cardKindLabel = (kind: string): string => CARD_KINDS.find((known) => known.kind === kind)?.label ?? 'Kart';

type Viewer = { personal?: boolean };

/** The business screen that a tap on the card opens, or null when it leads nowhere. */
export function cardHref(
  card: Pick<MessageCard, 'available' | 'ref_id' | 'screen'>,
  { personal }: Viewer,
): string | null {
  if (!card.available || personal) return null;
  switch (card.screen) {
    case 'material_request':
      return ROUTES.request(card.ref_id);
    case 'z_report':
      return ROUTES.z(card.ref_id);
    case 'stock':
      return ROUTES.stock;
    case 'table_calls':
      return ROUTES.tableCalls;
    case 'loyalty':
      return ROUTES.customer;
    default:
      return null;
  }
}

const TONES = new Map<string | undefined, string>([
  ['ok', colors.success],
  ['info', colors.info],
  ['warn', colors.warning],
  ['danger', colors.danger],
]);

export const toneColor = (tone?: string): string => TONES.get(tone) ?? colors.textSubtle;

const TEAM_KINDS: readonly ConversationKind[] = ['announce', 'branch', 'group', 'direct', 'self'];

interface SharingPlace extends Viewer {
  /** The kinds that the server lets the business share. */
  cards?: readonly string[] | null;
  /** What the conversation itself says; it wins over its kind. */
  cardsAllowed?: boolean;
  kind: ConversationKind;
}

export function canShareCards({ cards, personal, cardsAllowed, kind }: SharingPlace): boolean {
  if (personal || !cards?.length) return false;
  return cardsAllowed ?? TEAM_KINDS.includes(kind);
}
