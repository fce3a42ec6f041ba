import type { PostMedia } from '@/api/records/community';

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
