import type { ProChatConfig, ProChatConfigPatch } from '@/api/records/chat';

/** What holds for every field that the server leaves out of its pro block. */
export const PRO_DEFAULTS: ProChatConfig = {
  version: 1,
  edit_hours: 48,
  pins_max: 10,
  pinned_chats_max: 5,
  folders_max: 10,
  folder_chats_max: 200,
  forward_targets_max: 10,
  forward_messages_max: 20,
  poll_options_min: 2,
  poll_options_max: 12,
  poll_question_max: 200,
  poll_option_max: 100,
  schedule_min_seconds: 60,
  schedule_max_days: 365,
  scheduled_pending_max: 50,
  disappear_options: [0, 86_400, 604_800, 7_776_000],
  mute_options: ['1h', '8h', '1w', 'forever'],
  sounds: ['default', 'soft', 'chime', 'pop', 'bell', 'none'],
  link_previews: true,
  cards: [],
  kio: {
    available: false,
    business_enabled: null,
    can_manage: false,
    opt_in: false,
    langs: [],
    hourly_limit: 30,
  },
};

/** The server's block over the defaults; null without one, which hides the advanced features. */
export const effectivePro = (pro: ProChatConfigPatch | null | undefined): ProChatConfig | null =>
  pro ? { ...PRO_DEFAULTS, ...pro, kio: { ...PRO_DEFAULTS.kio, ...pro.kio } } : null;

/** Stands under every text that the assistant produced in a chat. */
export const KIO_LABEL = 'Kio · yapay zekâ çıktısı — hata yapabilir';
