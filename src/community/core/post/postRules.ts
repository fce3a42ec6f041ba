import { inOneLine } from '@/api/formatters';
import type { CommunityPost, PostMedia } from '@/api/records/community';
import { compactCount } from '../communityFigures';

/** One list of all pages. An item that moved while the pages were fetched is there twice; its first place counts. */
export function flattenPages<Page, Item extends { id: number | string }>(
  pages: readonly Page[] | undefined,
  pick: (page: Page) => readonly Item[],
  skip?: ReadonlySet<Item['id']>,
): Item[] {
  const taken = new Set<Item['id']>(skip);
  return (pages ?? []).flatMap(pick).filter(({ id }) => {
    if (taken.has(id)) return false;
    taken.add(id);
    return true;
  });
}

const TALLEST = 0.8;
const WIDEST = 1.91;

/** Width by height of the frame that all photos of a post share; the first one decides. */
export function frameRatio(media: readonly PostMedia[] | undefined): number {
  const { width, height } = media?.[0] ?? {};
  return width && height ? Math.min(WIDEST, Math.max(TALLEST, width / height)) : 1;
}

const LONG_CAPTION = 130;

/** Whether a caption is shortened in lists. */
export const isLongCaption = (caption: string): boolean =>
  caption.length > LONG_CAPTION || caption.split('\n').length > 2;

/** What stands under the name: where a post comes from, and who sees it. */
export function postOrigin({ page, place, location, visibility }: CommunityPost): string {
  return inOneLine(
    page && 'İşletme duyurusu',
    // A place has a line of its own.
    !place && location,
    visibility === 'followers' && 'Takipçiler',
    visibility === 'private' && 'Sadece sen',
  );
}

/** Who likes a post, for screen readers. The server's sentence counts until the likes have changed on this phone. */
export function likeSummary(held: CommunityPost, live: CommunityPost): string {
  const isAsSent = live.likes_count === held.likes_count && live.liked === held.liked;
  if (isAsSent && live.like_summary?.text) return live.like_summary.text;
  return live.likes_count > 0 ? `${compactCount(live.likes_count)} beğenme` : '';
}
