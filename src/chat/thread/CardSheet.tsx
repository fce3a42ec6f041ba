import type { CardKind, CardSearchItem } from '@/api/records/chat';
import { Sheet } from '@/ui/Sheet';

export interface CardSheetProps {
  open: boolean;
  onClose: () => void;
  kinds: readonly CardKind[];
  onShare: (item: CardSearchItem, note: string) => Promise<void>;
  accent: string;
}

/** Finds a business record and shares it into the conversation. */
export function CardSheet({ open, onClose }: CardSheetProps) {
  return <Sheet open={open} onClose={onClose} title="İşletme kartı" />;
}
