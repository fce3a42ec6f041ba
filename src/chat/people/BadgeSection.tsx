import type { Badge } from '@/api/records/people';
import { RowSection } from '@/chat/inbox/RowSection';
import { BadgeIcon, badgeLabel } from '@/ui/badges/badgeGlyphs';

interface BadgeSectionProps {
  badges: readonly Badge[] | null | undefined;
  /** What stands under a badge's name. */
  tell(badge: Badge): string | null | undefined;
  size?: number;
}

/** Somebody's badges in the server's order; nothing without any. */
export function BadgeSection({ badges, tell, size = 24 }: BadgeSectionProps) {
  return (
    <RowSection
      title="Rozetler"
      rows={(badges ?? []).map((badge) => ({
        icon: <BadgeIcon badge={badge} size={size} />,
        title: badgeLabel(badge),
        subtitle: tell(badge),
      }))}
    />
  );
}
