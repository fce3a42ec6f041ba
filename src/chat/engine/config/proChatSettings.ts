import type { ProChatConfig } from '@/api/records/chat';
import { useChatConfig } from './chatConfigQuery';
import { effectivePro } from './proDefaults';

export { KIO_LABEL, PRO_DEFAULTS } from './proDefaults';

/** The limits of the advanced chat features, or null while the server does not offer them. */
export const useProConfig = (): ProChatConfig | null => effectivePro(useChatConfig().data?.pro);

/** The notification sounds; a key that is not here is shown as it is. */
export const SOUND_LABELS: Record<string, string> = {
  default: 'Varsayılan',
  soft: 'Yumuşak',
  chime: 'Çan',
  pop: 'Pıt',
  bell: 'Zil',
  none: 'Sessiz',
};

/** The languages that the assistant translates into. */
export const LANG_LABELS: Record<string, string> = {
  tr: 'Türkçe',
  en: 'İngilizce',
  ru: 'Rusça',
  ar: 'Arapça',
  de: 'Almanca',
  fr: 'Fransızca',
  es: 'İspanyolca',
  uk: 'Ukraynaca',
  fa: 'Farsça',
  zh: 'Çince',
};
