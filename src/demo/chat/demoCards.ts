import type { CardKind, MessageCard } from '@/api/records/chat';
import { FIRST_BRANCH, GUEST, SECOND_BRANCH } from '../personas';

type DemoCard = Required<Pick<MessageCard, 'ref_id' | 'title' | 'subtitle' | 'status' | 'fields' | 'screen'>>;

const fields = (values: Record<string, string>) => Object.entries(values).map(([label, value]) => ({ label, value }));

/** The business records that can be shared into a chat. */
export const DEMO_CARDS: Record<CardKind, readonly DemoCard[]> = {
  material_request: [
    {
      ref_id: 51,
      title: 'Malzeme talebi #51',
      subtitle: `${FIRST_BRANCH.name} · 6 kalem`,
      status: { key: 'approved', label: 'Onaylandı', tone: 'info' },
      fields: fields({ Öncelik: 'Acil', Gerekli: '08.10.2026' }),
      screen: 'material_request',
    },
    {
      ref_id: 48,
      title: 'Malzeme talebi #48',
      subtitle: `${SECOND_BRANCH.name} · 3 kalem`,
      status: { key: 'pending', label: 'Bekliyor', tone: 'warn' },
      fields: fields({ Öncelik: 'Normal' }),
      screen: 'material_request',
    },
  ],
  stock: [
    {
      ref_id: 7,
      title: 'Süt (3 lt)',
      subtitle: `Stok · ${FIRST_BRANCH.name}`,
      status: { key: 'low', label: 'Kritik seviye', tone: 'warn' },
      fields: fields({ Mevcut: '4 adet', 'En az': '12 adet' }),
      screen: 'stock',
    },
    {
      ref_id: 9,
      title: 'Kahve çekirdeği',
      subtitle: `Stok · ${SECOND_BRANCH.name}`,
      status: { key: 'out', label: 'Tükendi', tone: 'danger' },
      fields: fields({ Mevcut: '0 kg', 'En az': '5 kg' }),
      screen: 'stock',
    },
  ],
  receipt: [
    {
      ref_id: 1204,
      title: 'Fiş #1204',
      subtitle: `${FIRST_BRANCH.name} · 4 kalem`,
      status: { key: 'paid', label: 'Ödendi', tone: 'ok' },
      fields: fields({ Tutar: '845,00 ₺', Ödeme: 'Kart', Masa: 'B4' }),
      screen: 'receipt',
    },
  ],
  z_report: [
    {
      ref_id: 3,
      title: 'Z raporu #212',
      subtitle: `${FIRST_BRANCH.name} · dün 23:41`,
      status: { key: 'closed', label: 'Gün kapandı', tone: 'info' },
      fields: fields({ Net: '11.020,00 ₺', Fiş: '80' }),
      screen: 'z_report',
    },
  ],
  table_call: [
    {
      ref_id: 77,
      title: 'Masa çağrısı · B4',
      subtitle: `${FIRST_BRANCH.name} · 2 dk önce`,
      status: { key: 'open', label: 'Bekliyor', tone: 'warn' },
      fields: [],
      screen: 'table_calls',
    },
  ],
  loyalty_customer: [
    {
      ref_id: 301,
      title: GUEST.shortName,
      subtitle: `Sadakat müşterisi · ${GUEST.maskedPhone}`,
      status: { key: 'active', label: 'Etkin', tone: 'ok' },
      fields: fields({ Puan: '1.240', Ziyaret: '18' }),
      screen: 'loyalty',
    },
  ],
};

/** The kind comes from a caller, so it may be one that the table does not have. */
export const cardsOf = (kind: string): readonly DemoCard[] =>
  Object.hasOwn(DEMO_CARDS, kind) ? DEMO_CARDS[kind as CardKind] : [];

export function cardOf(kind: MessageCard['kind'], refId: number): MessageCard {
  const found = cardsOf(kind).find(({ ref_id }) => ref_id === refId);
  return found
    ? { ...found, kind, available: true }
    : { kind, ref_id: refId, available: false, title: 'Kayıt artık yok' };
}
