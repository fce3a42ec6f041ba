import type { BotDraft, BotFlowInput, BotListing, BotRoom, BotStep, Room } from '@/api/records/spaces';

const listed = (
  type: string,
  name: string,
  about: string,
  icon: BotListing['icon'],
  commands: string[],
): BotListing => ({
  type,
  name,
  about,
  icon,
  official: false,
  commands,
  installed: false,
  bot_id: null,
  spaces_count: 0,
});

/** The bot store, with the bot that every space has from the start. */
export const botListings = (): BotListing[] => [
  listed('skor', 'SkorBot', 'Turnuva, kura, sıralama tablosu', 'trophy', ['/skor Kartal 3-2 Mavi Tim', '/tablo']),
  listed('yayin', 'Yayın Haber', 'Yayına girince topluluğa haber verir', 'radio', ['/yayin Başlık https://…']),
  {
    ...listed('bekci', 'Bekçi', 'Kio ile spam, hakaret, kavga takibi', 'shield', []),
    official: true,
    installed: true,
    bot_id: 900,
    spaces_count: 1,
  },
  listed('muzik', 'Müzik Odası', 'Sesli odada sırayla şarkı çalar', 'music', ['/cal https://…']),
  listed('istatistik', 'Oyun İstatistik', 'Maç geçmişi ve profil kartı', 'chart', ['/istatistik Kartal']),
];

export const FEATURED_BOT = 'skor';

/** The rooms that a bot can write to. */
export const botRooms = (rooms: readonly Room[]): BotRoom[] =>
  rooms.filter(({ format }) => format !== 'gallery').map(({ id, name }) => ({ id, name }));

/** What the assistant makes of whatever it is told. */
export const draftedFlow = (welcomeRoom: number): BotDraft['flow'] => ({
  name: 'Karşılama botu',
  trigger: { type: 'join' },
  steps: [
    {
      type: 'message',
      room_id: welcomeRoom,
      text: 'Selam {isim}, hoş geldin! Kurallara bir göz at, sonra kendini tanıt.',
    },
    { type: 'role', role: 'supporter' },
    { type: 'wait', days: 3 },
    { type: 'if_silent', text: 'Takıldığın bir şey var mı?' },
  ],
});

/** Steps as their blocks in the workshop are called. */
const TITLES: Record<Exclude<BotStep['type'], 'wait'>, string> = {
  message: 'Mesaj gönder',
  role: 'Rol ver',
  if_silent: 'Hiç mesaj yazmadıysa',
  dm: 'Özel mesaj gönder',
};

export const dryRun = ({ trigger, steps }: BotFlowInput): string[] => [
  trigger.type === 'join' ? 'Biri topluluğa katıldığında' : 'Anahtar kelime geçtiğinde',
  ...steps.map((step) => (step.type === 'wait' ? `${step.days} gün bekle` : TITLES[step.type])),
];
