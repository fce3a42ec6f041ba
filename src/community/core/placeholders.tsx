import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { layout, space, type } from '@/ui/theme';
import { Button, ErrorBanner, LoadingWheel, Skeleton } from '@/ui/uiKit';
import { communityErrorText } from './communityErrors';
import { CommunityRoutes } from './communityRoutes';

/** Screen readers pass over a placeholder. */
const hidden = { 'aria-hidden': true, importantForAccessibility: 'no-hide-descendants' } as const;

/** The shape of a post card. */
export function PostSkeleton({ width }: { width: number }) {
  return (
    <View {...hidden} style={{ width }}>
      <View style={styles.head}>
        <Skeleton width={36} height={36} radius={18} />
        <View style={styles.names}>
          <Skeleton width="40%" height={12} />
          <Skeleton width="24%" height={10} />
        </View>
      </View>
      <Skeleton width={width} height={width} radius={0} />
      <View style={styles.texts}>
        <Skeleton width="30%" height={12} />
        <Skeleton width="85%" height={12} />
        <Skeleton width="60%" height={12} />
      </View>
    </View>
  );
}

export function FeedSkeleton({ width, count = 2 }: { width: number; count?: number }) {
  return (
    <View {...hidden} style={styles.feed}>
      {Array.from({ length: count }, (_, index) => (
        <PostSkeleton key={index} width={width} />
      ))}
    </View>
  );
}

const GAP = 2;

export function GridSkeleton({ width, rows = 3 }: { width: number; rows?: number }) {
  const side = Math.floor((width - 2 * GAP) / 3);
  return (
    <View {...hidden} style={[styles.grid, { width }]}>
      {Array.from({ length: rows * 3 }, (_, index) => (
        <Skeleton key={index} width={side} height={side} radius={0} />
      ))}
    </View>
  );
}

/** Below the word that something is gone. */
export const BackToFeed = () => (
  <Button
    title="Akışa dön"
    variant="secondary"
    size="md"
    onPress={() => router.replace(CommunityRoutes.feed as Href)}
  />
);

export interface ListFooterProps {
  /** From `useCommunityList`. */
  list: {
    isFetchingNextPage: boolean;
    isFetchNextPageError: boolean;
    error: Error | null;
    fetchNextPage(): Promise<unknown>;
  };
  /** Said once everything has been shown. */
  endText?: string | null;
}

/** The end of a list that comes in pages. A failed page is told here: nobody sees the top of the list by now. */
export function ListFooter({ list, endText }: ListFooterProps) {
  if (list.isFetchingNextPage) return <LoadingWheel />;
  if (list.isFetchNextPageError)
    return <ErrorBanner text={communityErrorText(list.error)} onRetry={() => void list.fetchNextPage()} />;
  if (endText) return <Text style={[type.caption, styles.footer, styles.end]}>{endText}</Text>;
  return <View style={styles.gap} />;
}

const styles = StyleSheet.create({
  head: { ...layout.row, gap: 10, paddingHorizontal: space.md, paddingVertical: 10 },
  names: { flex: 1, gap: 6 },
  texts: { gap: 8, padding: space.md, marginBottom: 18 },
  feed: { alignSelf: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP, alignSelf: 'center' },
  footer: { marginVertical: 22 },
  end: { textAlign: 'center' },
  gap: { height: 24 },
});
