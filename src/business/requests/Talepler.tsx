/*
 * Lists material requests page by page, narrowed by a status filter, an urgent switch and a search
 * text. Talepler holds these three and combines them into one search object, which drives the list
 * query and also words the empty state. The filter can come from the address as well as from a
 * chip, and useFilter settles which of them counts. Rows open a request through the router, and a
 * floating button leads to the form for those who may create one.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardRoom } from '@/platform/keyboard';
import { useAccent } from '@/ui/accent';
import { ClipboardList, Flame, Plus } from '@/ui/icons';
import { alpha, colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { Chip, EmptyState, Header, haptic, PlainButton, Skeleton } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { BranchButton, ChipRow, ModuleGate, SearchField } from '../core/biz';
import { useBizAccess, useMarkPushNotificationRead } from '../core/bizHooks';
import { ROUTES } from '../core/bizRoutes';
import { PagedList } from '../core/kit/PagedList';
import { RequestRow } from './RequestRow';
import { emptyCopy, isRequestFilter, REQUEST_FILTERS } from './requestModel';
import { type RequestListQuery, type RequestSearch, useRequestList } from './useRequestList';

/**
 * The search text has to rest this long before it reaches the query, so that typing a word does
 * not start a search for each letter.
 */
const SEARCH_PAUSE_MS = 300;
/**
 * Free height under the last row, used only when the floating button is shown. The button is at
 * least 52 high and stands off the bottom edge, so with less room it could cover the last request.
 */
const BUTTON_ROOM = 96;

/** What the branches have asked the depot for. */
export default function Talepler() {
  const { durum } = useLocalSearchParams<{ durum?: string }>();
  useMarkPushNotificationRead();
  const { mrCreate } = useBizAccess();
  const [filter, setFilter] = useFilter(durum);
  const [typed, setTyped] = useState('');
  const [urgent, setUrgent] = useState(false);
  // Only the text is delayed; a chip or the switch acts at once. Trimming comes before the delay,
  // so "un" and "un " are the same search.
  const search = { filter, urgent, q: useDebounced(typed.trim(), SEARCH_PAUSE_MS) };
  const list = useRequestList(search);
  // Taken from the first page alone, since further pages only add rows. Before that page is there
  // the counts are undefined, and the chips are drawn without a number to show.
  const counts = list.data?.pages[0]?.counts;

  return (
    <View style={layout.screen}>
      <Header title="Malzeme talepleri" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.materialRequests}>
        <View style={styles.search}>
          <View style={layout.fill}>
            <SearchField value={typed} onChangeText={setTyped} placeholder="#123, şube, kişi, ürün" />
          </View>
          <UrgentSwitch on={urgent} onChange={setUrgent} />
        </View>
        <ChipRow style={styles.filters}>
          {REQUEST_FILTERS.map(({ key, label }) => (
            <Chip
              key={key}
              label={label}
              count={counts?.[key]}
              active={key === filter}
              onPress={() => setFilter(key)}
            />
          ))}
        </ChipRow>
        <KeyboardRoom>
          <Requests list={list} search={search} room={mrCreate ? BUTTON_ROOM : space.xxl} />
        </KeyboardRoom>
        {mrCreate && <NewRequestButton />}
      </ModuleGate>
    </View>
  );
}

/** The filter of the address, until another one is picked or a link brings a new one. */
function useFilter(address: string | undefined) {
  // Remembers which address was last dealt with, so that a changed address can be told from a
  // filter the user has picked.
  const [seen, setSeen] = useState(address);
  // A missing or unknown address starts with "open".
  const [filter, setFilter] = useState(isRequestFilter(address) ? address : 'open');
  // Runs while rendering, so React renders again with the new filter before it shows the old one.
  // As long as the address stays the same, nothing happens here and a picked chip keeps its
  // effect.
  if (address !== seen) {
    // Must be set whenever the two differ, also for an unknown address; otherwise the condition
    // would stay true and the component would render without end.
    setSeen(address);
    // An address that names no filter leaves the current one in place instead of falling back to
    // "open".
    if (isRequestFilter(address)) setFilter(address);
  }
  return [filter, setFilter] as const;
}

/**
 * Holds no state: it shows what it is given and reports the opposite on a press, so the list and
 * the switch cannot disagree.
 */
function UrgentSwitch({ on, onChange }: { on: boolean; onChange: (on: boolean) => void }) {
  return (
    <Pressable
      role="switch"
      aria-checked={on}
      aria-label="Yalnızca acil talepler"
      onPress={() => {
        haptic.select();
        onChange(!on);
      }}
      style={[styles.urgent, on && styles.urgentOn]}
    >
      <Flame size={17} color={on ? colors.danger : colors.textMuted} />
      <Text maxFontSizeMultiplier={1.5} style={[type.small, styles.urgentText, on && styles.urgentTextOn]}>
        Acil
      </Text>
    </Pressable>
  );
}

/**
 * Stands over the list in absolute position. The bottom inset is added to its distance from the
 * edge, which keeps it above the system's gesture area.
 */
function NewRequestButton() {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const color = textOn(accent);
  return (
    <PlainButton
      aria-label="Yeni talep"
      onPress={() => {
        haptic.light();
        router.push(ROUTES.newRequest);
      }}
      style={[styles.add, { bottom: bottom + space.lg, backgroundColor: accent }]}
      fade={0.85}
    >
      <Plus size={20} color={color} />
      <Text style={[type.bodyStrong, { color }]}>Yeni talep</Text>
    </PlainButton>
  );
}

/**
 * The search comes along with the query because an empty result is worded according to what was
 * looked for.
 */
interface RequestsProps {
  list: RequestListQuery;
  search: RequestSearch;
  /** Height of the free room under the last row. */
  room: number;
}

/**
 * Joins the pages into one row array in the order they were loaded. Until the first page is there
 * the array is empty, so PagedList also gets the query itself and a skeleton, to tell loading from
 * finding nothing.
 */
const Requests = ({ list, search: { filter, q, urgent }, room }: RequestsProps) => (
  <PagedList
    query={list}
    rows={list.data?.pages.flatMap(({ requests }) => requests) ?? []}
    question={list.question}
    skeleton={<RequestSkeleton />}
    renderItem={({ item }) => <RequestRow request={item} onPress={open} />}
    ItemSeparatorComponent={Gap}
    onEndReachedThreshold={0.5}
    sides={space.lg}
    foot={room}
    ListEmptyComponent={
      <EmptyState icon={<ClipboardList size={30} color={colors.textMuted} />} {...emptyCopy(filter, q, urgent)} />
    }
  />
);

const open = (id: number) => router.push(ROUTES.request(id));
/**
 * Defined outside the component on purpose: created inline it would be a new component type on
 * each render, and React would mount every separator again.
 */
const Gap = () => <View style={styles.gap} />;

/**
 * The widths differ from row to row but not between renders: the second bar runs through 36, 49,
 * 38, 51 and 40 percent. Rows that do not fit the screen are cut off by the container's hidden
 * overflow.
 */
const RequestSkeleton = () => (
  <View style={styles.skeleton}>
    {[0, 1, 2, 3, 4].map((row) => (
      <View key={row} style={styles.skeletonRow}>
        <View style={styles.skeletonLine}>
          <Skeleton width={70} height={16} />
          <Skeleton width={90} height={22} radius={11} />
        </View>
        <Skeleton width={`${36 + ((row * 13) % 24)}%`} height={12} />
        <Skeleton width={`${62 + ((row * 17) % 30)}%`} height={14} />
        <Skeleton width={110} height={11} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  search: { ...layout.row, gap: space.sm, paddingHorizontal: space.lg },
  urgent: {
    ...layout.row,
    gap: 6,
    minHeight: 46,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    // Invisible, as the border of the search field beside it.
    borderColor: colors.surface2,
    backgroundColor: colors.surface2,
  },
  urgentOn: { borderColor: alpha(colors.danger, 0.5), backgroundColor: colors.dangerSoft },
  urgentText: { fontWeight: '600' },
  urgentTextOn: { color: colors.dangerText },
  filters: { paddingVertical: space.md },
  gap: { height: space.sm },
  add: {
    ...layout.row,
    position: 'absolute',
    right: space.lg,
    gap: space.sm,
    minHeight: 52,
    paddingHorizontal: space.xl,
    borderRadius: radius.pill,
    boxShadow: '0px 6px 16px rgba(0,0,0,0.5)',
    elevation: 8,
  },
  skeleton: { flex: 1, overflow: 'hidden', gap: space.sm, paddingHorizontal: space.lg },
  skeletonRow: { gap: 10, padding: space.md, borderRadius: radius.lg, backgroundColor: colors.surface },
  skeletonLine: { flexDirection: 'row', justifyContent: 'space-between' },
});
