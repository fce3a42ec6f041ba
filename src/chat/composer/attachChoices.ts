import {
  CalendarClock,
  Camera,
  ChartColumn,
  Eye,
  FileText,
  Image,
  type LucideIcon,
  MonitorPlay,
  Store,
} from '@/ui/icons';
import { colors } from '@/ui/theme';

export type AttachKey = 'camera' | 'gallery' | 'file' | 'once' | 'poll' | 'card' | 'schedule' | 'watch';

/** What a conversation offers to share. */
export interface AttachOffer {
  pro: boolean;
  canCards: boolean;
  canPoll: boolean;
  canSchedule: boolean;
  canWatch?: boolean;
}

export interface AttachChoice {
  key: AttachKey;
  label: string;
  icon: LucideIcon;
  color: string;
  offered?: (offer: AttachOffer) => boolean | undefined;
}

const CHOICES: readonly AttachChoice[] = [
  { key: 'camera', label: 'Kamera', icon: Camera, color: '#fb7185' },
  { key: 'gallery', label: 'Galeri', icon: Image, color: '#a78bfa' },
  { key: 'file', label: 'Belge', icon: FileText, color: colors.info },
  { key: 'once', label: 'Tek seferlik', icon: Eye, color: colors.brand2, offered: ({ pro }) => pro },
  {
    key: 'poll',
    label: 'Anket',
    icon: ChartColumn,
    color: colors.warning,
    offered: ({ pro, canPoll }) => pro && canPoll,
  },
  {
    key: 'card',
    label: 'İşletme kartı',
    icon: Store,
    color: colors.success,
    offered: ({ pro, canCards }) => pro && canCards,
  },
  {
    key: 'schedule',
    label: 'Zamanla',
    icon: CalendarClock,
    color: '#818cf8',
    offered: ({ canSchedule }) => canSchedule,
  },
  {
    key: 'watch',
    label: 'Birlikte izle',
    icon: MonitorPlay,
    color: '#2dd4bf',
    offered: ({ canWatch }) => canWatch,
  },
];

export const attachChoices = (offer: AttachOffer): readonly AttachChoice[] =>
  CHOICES.filter(({ offered }) => !offered || offered(offer));
