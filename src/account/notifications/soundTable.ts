/*
 * Holds the table of channels whose sound can be picked, and builds the three options offered for
 * each. The option keys are the same for each channel and only the label of the app's own sound
 * differs, so a choice is named by channel and option together.
 */
import type { SoundChannel, SoundChoice } from '@/platform/mireloNative';
import { ConciergeBell, type LucideIcon, MessageCircle, PhoneCall, Store } from '@/ui/icons';

export interface ChannelSound {
  key: SoundChannel;
  title: string;
  text: string;
  icon: LucideIcon;
  /** The app's own sound for this channel. */
  own: string;
  /** How long a preview is marked as playing, in milliseconds. */
  previewMs: number;
}

/**
 * A timer ends the playing mark, not the sound itself, so a longer sound needs a larger value
 * here.
 */
const SHORT_MS = 1500;

/**
 * The cards on the screen follow this order, and the test of useSounds takes the first two entries
 * by position.
 */
export const CHANNEL_SOUNDS: readonly ChannelSound[] = [
  {
    key: 'aramalar',
    title: 'Gelen arama',
    text: 'Sesli ve görüntülü aramalarda çalan zil',
    icon: PhoneCall,
    own: 'Mirelo zili',
    previewMs: 5000,
  },
  {
    key: 'mesajlar',
    title: 'Mesajlar',
    text: 'Yeni mesaj ve mesaj istekleri',
    icon: MessageCircle,
    own: 'Mirelo mesaj sesi',
    previewMs: SHORT_MS,
  },
  {
    key: 'garson',
    title: 'Garson çağrıları',
    text: 'Masadan gelen garson ve hesap çağrıları',
    icon: ConciergeBell,
    own: 'Mirelo “ding-dong”',
    previewMs: SHORT_MS,
  },
  {
    key: 'isletme',
    title: 'İşletme',
    text: 'Stok uyarıları, malzeme talepleri, gün sonu (Z)',
    icon: Store,
    own: 'Mirelo işletme sesi',
    previewMs: SHORT_MS,
  },
];

export interface SoundOption {
  key: SoundChoice;
  label: string;
  hint: string;
}

/**
 * Puts the app's own sound first, as the default: for calls the label becomes 'Mirelo zili
 * (varsayılan)'.
 */
export const soundOptions = ({ own }: ChannelSound): SoundOption[] => [
  { key: 'mirelo', label: `${own} (varsayılan)`, hint: 'Uygulamaya özel ses' },
  { key: 'sistem', label: 'Telefonun varsayılanı', hint: 'Telefonun zil / bildirim sesi' },
  { key: 'sessiz', label: 'Sessiz (sadece titreşim)', hint: 'Ses çalmaz, titrer' },
];
