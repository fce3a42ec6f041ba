import { trLower } from '@/api/formatters';
import { CASHIER, CHEF, MANAGER, WAITER } from '../personas';

export const KIO_SUGGESTIONS = [
  'Bugünkü kasa raporunu çıkar',
  'Bu ayın raporunu Excel olarak ver',
  'Şubeye 10 kilo domates iste',
  'Yarın için vardiya oluştur',
  'Sistem durumu nasıl?',
];

const AMOUNT = /\d\s*(kilo|kg|adet|koli)/;
const REQUEST_WORD = /(^|\s)(iste|talep)(?=[\s.!?]|$)/;
const MATERIAL = /(\d+(?:[.,]\d+)?)\s*(kilo|kg|adet|koli)?\s*([a-zçğıöşü]+)/;

function materialReply(text: string): string {
  const [, amount, unit = 'adet', material] = MATERIAL.exec(text) ?? [];
  const wanted = amount ? `${amount} ${unit === 'kilo' ? 'kg' : unit} ${material}` : 'istediğiniz malzeme';
  return [
    'Talep oluşturuldu.',
    `${wanted} · Merkez şube`,
    "Onaya gönderdim; durumu Malzeme talepleri'nden izleyebilirsiniz.",
  ].join('\n');
}

/** The first row with a word of the question answers it. */
const ANSWERS: [words: string[], lines: string[]][] = [
  [
    ['rapor', 'ciro', 'satış', 'kasa'],
    [
      'Bugünün kasa özeti (tanıtım verisi)',
      '• Net satış: 6.050,99 ₺',
      '• Fiş: 44 · Ortalama: 137,52 ₺',
      '• En çok satan: Latte',
      'PDF ya da Excel olarak isterseniz söylemeniz yeterli.',
    ],
  ],
  [
    ['vardiya'],
    [
      'Yarın için vardiya taslağı hazır (tanıtım verisi)',
      `• 08:00–16:00 · ${CASHIER.firstName}, ${CHEF.firstName}`,
      `• 16:00–00:00 · ${WAITER.firstName}, ${MANAGER.firstName}`,
      'Onaylarsanız plana eklerim.',
    ],
  ],
  [
    ['sistem', 'durum', 'sağlık', 'sıra'],
    ['Her şey yolunda.', '• Bekleyen sıra: 0', '• Açık kasa: 2 şube', '• Son yedek: bu gece 04:30'],
  ],
];

const HELP = [
  'Size şunlarda yardımcı olabilirim:',
  '• Kasa raporu (PDF / Excel)',
  '• Malzeme talebi: "Şubeye 10 kilo domates iste"',
  '• Vardiya oluşturma ve kopyalama',
  '• Sıra durumu ve sistem sağlığı',
];

/** What the demo's assistant says to a text. */
export function mockKioReply(question: string): string {
  const text = trLower(question);
  if ((AMOUNT.test(text) || REQUEST_WORD.test(text)) && !text.includes('rapor')) return materialReply(text);
  const answer = ANSWERS.find(([words]) => words.some((word) => text.includes(word)));
  return (answer?.[1] ?? HELP).join('\n');
}
