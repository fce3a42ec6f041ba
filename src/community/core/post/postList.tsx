import { View } from 'react-native';
import type { CommunityPost, PostPage } from '@/api/records/community';
import type { Column } from '../column';
import { PagedList, type PagedListProps } from '../pagedList';
import { ListFooter } from '../placeholders';
import type { useCommunityList } from '../useCommunityList';
import { PostCard } from './postCard';

/** Parts of the visible height. */
const LOAD_WITHIN = 0.8;
/** A shorter list needs no word on its end. */
const SHORT = 3;
/** Clears a floating button. */
const ROOM_BELOW = 90;

interface PostListProps extends Pick<PagedListProps<CommunityPost>, 'header' | 'empty' | 'failure'> {
  /** From `useCommunityList`, with the patches of posts. */
  list: ReturnType<typeof useCommunityList<PostPage, CommunityPost>>;
  column: Pick<Column, 'width' | 'side'>;
  /** What a part of the screen covers at the top. */
  top?: number;
  onScroll?: (y: number) => void;
  /** Stands below the last post; null says nothing there. */
  endText?: string | null;
}

const keyOf = ({ id }: CommunityPost): string => String(id);
const kindOf = ({ media }: CommunityPost): string => (media.length > 0 ? 'photo' : 'text');

/** Posts as cards, page by page. */
export function PostList({
  list,
  column: { width, side },
  top = 0,
  onScroll,
  header,
  endText = 'Hepsi bu kadar',
  ...props
}: PostListProps) {
  const { items, hasNextPage } = list;
  return (
    <PagedList
      list={list}
      progressViewOffset={top}
      keyExtractor={keyOf}
      getItemType={kindOf}
      renderItem={({ item }) => <PostCard post={item} width={width} />}
      onEndReachedThreshold={LOAD_WITHIN}
      onScroll={onScroll && (({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y))}
      contentContainerStyle={{ paddingHorizontal: side, paddingTop: 14, paddingBottom: ROOM_BELOW }}
      header={<View style={{ width, paddingTop: top }}>{header}</View>}
      ListFooterComponent={<ListFooter list={list} endText={!hasNextPage && items.length > SHORT ? endText : null} />}
      {...props}
    />
  );
}
