import type { Instant } from '@/api/formatters';
import type { ProChatConfig } from '@/api/records/chat';
import { Sheet } from '@/ui/Sheet';
import { Chip, Row } from '@/ui/uiKit';
import type { PollDraft } from '../engine/threadState';

export { CardSheet, type CardSheetProps } from './CardSheet';

export type AttachKey = 'camera' | 'gallery' | 'file' | 'once' | 'poll' | 'card' | 'schedule' | 'watch';

export interface AttachSheetProps {
  open: boolean;
  onClose: () => void;
  onPick: (key: AttachKey) => void;
  pro: boolean;
  canCards: boolean;
  canPoll: boolean;
  canWatch?: boolean;
}

export function AttachSheet({ open, onClose }: AttachSheetProps) {
  return <Sheet open={open} onClose={onClose} title="Paylaş" />;
}

export interface PollSheetProps {
  open: boolean;
  onClose: () => void;
  onCreate: (poll: PollDraft) => Promise<void>;
  pro: ProChatConfig;
  accent: string;
}

export function PollSheet({ open, onClose }: PollSheetProps) {
  return <Sheet open={open} onClose={onClose} title="Anket oluştur" />;
}

export interface ScheduleSheetProps {
  open: boolean;
  onClose: () => void;
  initialText: string;
  /** Time and silence of the message being changed; without them the form keeps its last choice. */
  initialAt?: Instant;
  initialSilent?: boolean;
  onSchedule: (text: string, at: Date, silent: boolean) => Promise<void>;
  /** Sends the text at once, without a sound at the other side. */
  onSilent?: (text: string) => void;
  pro: ProChatConfig;
  accent: string;
}

export function ScheduleSheet({ open, onClose }: ScheduleSheetProps) {
  return <Sheet open={open} onClose={onClose} title="Zamanla" />;
}

export interface ToggleProps {
  label: string;
  hint?: string;
  value: boolean;
  onChange: (next: boolean) => void;
  accent: string;
}

export function Toggle({ label, hint, value, onChange }: ToggleProps) {
  return <Row title={label} subtitle={hint} onPress={() => onChange(!value)} />;
}

export interface ChoiceProps {
  label: string;
  active: boolean;
  onPress: () => void;
  accent: string;
}

export function Choice({ label, active, onPress }: ChoiceProps) {
  return <Chip label={label} active={active} onPress={onPress} />;
}
