/*
 * Asks the community for a text and draws the answer as one scrolling list in four groups: people,
 * business pages, tags and posts. `Results` runs the query and picks one body for the list: the
 * hint, the groups, the note for no results, the error banner or the skeleton. The previous answer
 * stays in place as placeholder data while the next one loads, so the choice of body has to know
 * whose answer it holds. Page and tag rows share one pressable row that pushes a route.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { type Href, router } from 'expo-router';
import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { inOneLine, trUpper } from '@/api/formatters';
import type {
  CommunityPageSummary,
  CommunitySearchAnswer,
  CommunitySearchKind,
  TagSummary,
} from '@/api/records/community';
import { Search, SearchX } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { alpha, colors, layout, space, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, ListSkeleton, PlainButton } from '@/ui/uiKit';
import { communityErrorText } from '../core/communityErrors';
import { compactCount } from '../core/communityFigures';
import { CK } from '../core/communityKeys';
import { NameLine, RowFollow, UserRow, useColumn } from '../core/communityKit';
import { CommunityRoutes } from '../core/communityRoutes';
import { PageLogo } from '../core/pageLogo';
import { cellSize, GridCell } from '../core/post/gridCell';
import { isSearchable } from './searchRules';
import { TagBadge } from './TagBadge';

/**
 * For 30 seconds an answer counts as fresh, so returning to the same text and kind in that time
 * shows the cached one without a new request.
 */
const STALE_MS = 30_000;
const PICTURE = 46;

interface ResultsProps {
  text: string;
  kind: CommunitySearchKind;
}

/** What has been found. The last answer stays until the next one is there. */
export function Results({ text, kind }: ResultsProps) {
  const { side } = useColumn();
  const { bottom } = useSafeAreaInsets();
  const isLong = isSearchable(text);
  const { data, error, isPlaceholderData, refetch } = useQuery({
    queryKey: CK.search(text, kind),
    // The signal lets the query abandon a request whose text or kind is no longer wanted, as
    // happens when the user types on.
    queryFn: ({ signal }) => getApi().community.search(text, kind, { signal }),
    staleTime: STALE_MS,
    enabled: isLong,
    placeholderData: keepPreviousData,
  });
  const scroll = useRef<ScrollViewInstance>(null);
  // Names the search whose own answer is on screen, and is null while a placeholder stands in. The
  // effect below therefore goes to the top once the new answer has replaced the old one, not on
  // the keystroke before it. A refetch of the same search leaves the string as it was, so the
  // reader keeps their place.
  const shown = data && !isPlaceholderData ? `${kind} ${text}` : null;
  useEffect(() => {
    if (shown !== null) scroll.current?.scrollTo({ y: 0, animated: false });
  }, [shown]);

  // The order of the tests matters. A text that is too short comes first, because the answer kept
  // from a longer one may still be in `data`. Results come before the error, so a failed refetch
  // does not wipe out groups that can still be shown. An empty placeholder passes both data tests
  // and ends at the skeleton, or at the banner if there is an error.
  const content = () => {
    if (!isLong) return <Start />;
    if (data && !isEmpty(data)) return <Found answer={data} />;
    // An empty answer to the text before says nothing about this one.
    if (data && !isPlaceholderData) return <Nothing text={text} />;
    if (error) return <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />;
    return <ListSkeleton rows={6} />;
  };
  return (
    <ScrollView
      ref={scroll}
      {...searchedList}
      keyboardShouldPersistTaps="handled"
      style={layout.fill}
      contentContainerStyle={[styles.content, { paddingHorizontal: side, paddingBottom: bottom + space.lg }]}
    >
      {content()}
    </ScrollView>
  );
}

/**
 * One entry in any of the four lists is enough to show the groups; lists that are empty are then
 * left out by `Group`.
 */
const isEmpty = ({ people, pages, tags, posts }: CommunitySearchAnswer) =>
  people.length + pages.length + tags.length + posts.length === 0;

const Start = () => (
  <EmptyState
    icon={<Search size={30} color={colors.textMuted} />}
    title="Toplulukta ara"
    text="En az 2 harf yaz: @kullanıcı adı, #etiket, gönderi metni ya da işletme adı."
  />
);

const Nothing = ({ text }: { text: string }) => (
  <EmptyState
    icon={<SearchX size={30} color={colors.textMuted} />}
    title="Sonuç yok"
    text={`“${text}” için bir şey bulamadık. Başka bir sözcük dene.`}
  />
);

function Found({ answer: { people, pages, tags, posts } }: { answer: CommunitySearchAnswer }) {
  // Worked out once from the column's width and handed to each cell, so the whole grid shares one
  // size.
  const size = cellSize(useColumn().width);
  return (
    <>
      <Group title="Kişiler">
        {people.map((one) => (
          <UserRow key={one.id} u={one} right={<RowFollow u={one} />} />
        ))}
      </Group>
      <Group title="İşletmeler">
        {pages.map((page) => (
          <PageRow key={page.id} page={page} />
        ))}
      </Group>
      <Group title="Etiketler">
        {tags.map((tag) => (
          <TagRow key={tag.name} tag={tag} />
        ))}
      </Group>
      <Group title="Gönderiler" style={styles.grid}>
        {posts.map((post) => (
          <GridCell key={post.id} post={post} size={size} />
        ))}
      </Group>
    </>
  );
}

interface GroupProps {
  title: string;
  children: ReactNode[];
  style?: ViewStyle;
}

/**
 * An empty list gives `false`, which React draws as nothing, so its heading goes too. This relies
 * on `children` being the array that `map` returns, whose length is the number of entries.
 */
const Group = ({ title, children, style }: GroupProps) =>
  children.length > 0 && (
    <View>
      <Text role="heading" style={styles.title}>
        {trUpper(title)}
      </Text>
      <View style={style}>{children}</View>
    </View>
  );

interface ResultRowProps {
  label: string;
  to: string;
  picture: ReactNode;
  /** The texts beside it. */
  children: ReactNode;
}

/**
 * The label is passed separately because the row's texts are split over several elements. The
 * texts take the width that the picture leaves, which gives a one-line name an edge to be cut off
 * at.
 */
const ResultRow = ({ label, to, picture, children }: ResultRowProps) => (
  <PlainButton
    onPress={() => router.push(to as Href)}
    aria-label={label}
    android_ripple={{ color: alpha(colors.white, 0.06) }}
    style={styles.row}
    lit={alpha(colors.white, 0.04)}
  >
    {picture}
    <View style={styles.texts}>{children}</View>
  </PlainButton>
);

function PageRow({ page: { slug, name, logo, verified, sector_label, city } }: { page: CommunityPageSummary }) {
  // The fallback fills the second line and the end of the spoken label when sector and city
  // together give an empty text.
  const details = inOneLine(sector_label, city) || 'İşletme sayfası';
  return (
    <ResultRow
      label={`${verified ? `${name}, doğrulanmış` : name}, ${details}`}
      to={CommunityRoutes.page(slug)}
      picture={<PageLogo logo={logo} name={name} size={PICTURE} />}
    >
      <NameLine name={name} verified={verified} />
      <Text numberOfLines={1} style={type.caption}>
        {details}
      </Text>
    </ResultRow>
  );
}

function TagRow({ tag: { name, posts_count } }: { tag: TagSummary }) {
  const count = `${compactCount(posts_count)} gönderi`;
  return (
    <ResultRow label={`#${name}, ${count}`} to={CommunityRoutes.tag(name)} picture={<TagBadge size={PICTURE} />}>
      <Text numberOfLines={1} style={type.bodyStrong}>
        #{name}
      </Text>
      <Text style={type.caption}>{count}</Text>
    </ResultRow>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  title: { ...type.label, paddingHorizontal: space.lg, paddingTop: space.md, paddingBottom: space.sm },
  row: { ...layout.row, gap: 12, minHeight: 64, paddingHorizontal: space.lg, paddingVertical: space.sm },
  texts: { flex: 1, gap: 1 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 2 },
});
