import { router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import { searchKey } from '@/api/formatters';
import type { MenuItem, Menu as MenuRecord } from '@/api/records/restaurant';
import { ChipRow, ModuleGate, QueryError, SearchField } from '@/business/core/biz';
import { useBizAccess } from '@/business/core/bizHooks';
import { ROUTES } from '@/business/core/bizRoutes';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Camera, UtensilsCrossed } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, space } from '@/ui/theme';
import { Chip, EmptyState, ErrorBanner, Header, haptic, IconButton, ListSkeleton } from '@/ui/uiKit';
import { useListTop } from '@/ui/useListTop';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { ItemRow } from './ItemRow';
import { Runout, Xray } from './MenuCards';
import { setOnSale } from './menuChanges';
import { useInsights, useMenu, useRunout, useTenant } from './menuQueries';
import { insightTags, type MenuFilter, passesFilter } from './menuRules';
import { editPrice, type PriceEdit, PriceSheet } from './PriceSheet';

/** The menu as it is kept during service. */
export default function MenuScreen() {
  return (
    <View style={layout.screen}>
      <Header title="Menü" subtitle="Bitti işaretle, fiyat değiştir" right={<ImportButton />} />
      <ModuleGate allowed={(access) => access.menu}>
        <Menu />
      </ModuleGate>
    </View>
  );
}

function ImportButton() {
  const { menuImport } = useBizAccess();
  if (!menuImport) return null;
  return (
    <IconButton label="Menüyü fotoğraftan ekle" onPress={() => router.push(ROUTES.menuImport)}>
      <Camera size={22} color={colors.text} />
    </IconButton>
  );
}

function Menu() {
  const menu = useMenu();
  const { data, error } = menu;
  const [edit, setEdit] = useState<PriceEdit | null>(null);
  if (!data) {
    if (error) return <QueryError error={error} onRetry={() => void menu.refetch()} />;
    return <ListSkeleton rows={8} avatar={0} />;
  }
  return (
    <>
      <MenuList
        menu={data}
        error={error}
        onRefresh={() => menu.refetch()}
        onPrice={(item) => {
          haptic.light();
          setEdit(editPrice(item));
        }}
      />
      <PriceSheet edit={edit} onEdit={setEdit} />
    </>
  );
}

interface MenuListProps {
  menu: MenuRecord;
  /** Why the last refresh failed. */
  error: unknown;
  onRefresh(): Promise<unknown>;
  onPrice(item: MenuItem): void;
}

function MenuList({ menu: { categories, items }, error, onRefresh, onPrice }: MenuListProps) {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const tenant = useTenant();
  const insights = useInsights().data;
  const runout = useRunout().data;
  const isRunningOut = runout !== undefined && runout.items.length > 0;
  const pull = usePullToRefresh(() => [onRefresh()]);
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<MenuFilter>('all');

  const tags = insightTags(insights);
  // The folded names are kept from letter to letter.
  const names = items.map(({ name }) => searchKey(name));
  const wanted = searchKey(search.trim());
  const rows = useListTop(wanted || null);
  const cardsEnd = useRef(0);
  const shown = items.filter(
    (item, index) => passesFilter(item, filter, tags.get(item.id)) && names[index]!.includes(wanted),
  );

  const onSale = new Map(items.flatMap((item) => (item.active ? [[item.id, item]] : [])));
  const toggle = (item: MenuItem, active: boolean) => void setOnSale(tenant, item, active);
  const switchOff = (id: number) => {
    const item = onSale.get(id);
    if (item) toggle(item, false);
  };

  const [timesAsked, setTimesAsked] = useState(0);
  const showDead = () => {
    setFilter('dead');
    setTimesAsked((times) => times + 1);
  };
  useEffect(() => {
    if (!timesAsked) return;
    // Once the short list stands there: on its way through the long one, the movement would break off.
    const frame = requestAnimationFrame(() =>
      rows.current?.scrollToOffset({ offset: cardsEnd.current, animated: true }),
    );
    return () => cancelAnimationFrame(frame);
  }, [timesAsked]);

  const chip = (key: MenuFilter, label: string, count: number) => (
    <Chip key={key} label={label} count={count} active={filter === key} onPress={() => setFilter(key)} />
  );
  const head = (
    <View style={styles.head}>
      {error ? <ErrorBanner text={errorMessage(error)} onRetry={() => void onRefresh()} /> : null}
      {/* What is found should stand above the keyboard. */}
      {wanted === '' && (isRunningOut || insights?.has_sales) && (
        <View
          // A browser tells of a new height, but not of a new place: the field's own would stay the first one.
          onLayout={({ nativeEvent: { layout } }) => {
            cardsEnd.current = layout.y + layout.height;
          }}
          style={styles.cards}
        >
          {isRunningOut && <Runout r={runout} accent={accent} isOnSale={(id) => onSale.has(id)} onOff={switchOff} />}
          {insights?.has_sales && <Xray x={insights} accent={accent} onDead={showDead} />}
        </View>
      )}
      <SearchField value={search} onChangeText={setSearch} placeholder="Ürün ara" />
      <ChipRow edge={space.lg} style={styles.filters}>
        {chip('all', 'Tümü', items.length)}
        {chip('off', 'Bitenler', items.length - onSale.size)}
        {insights && insights.dead.length > 0 && chip('dead', 'Satmayanlar', insights.dead.length)}
        {categories.map(({ id, name, count }) => chip(id, name, count))}
      </ChipRow>
    </View>
  );

  return (
    <KeyboardRoom>
      <List
        {...searchedList}
        ref={rows}
        data={shown}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <ItemRow item={item} onToggle={toggle} onPrice={onPrice} accent={accent} tag={tags.get(item.id)} />
        )}
        refreshControl={<RefreshControl {...pull} />}
        contentContainerStyle={{ paddingBottom: bottom + space.xxl }}
        ListHeaderComponent={head}
        ListEmptyComponent={
          <EmptyState
            icon={<UtensilsCrossed size={30} color={colors.textMuted} />}
            title={EMPTY_TITLES.get(filter) ?? 'Ürün bulunamadı'}
            text={
              filter === 'off'
                ? 'Tüm ürünler satışta.'
                : 'Menünün fotoğrafını çekin, ürünler ve fiyatlar dakikalar içinde eklensin (sağ üstteki kamera).'
            }
          />
        }
      />
      {/* The next item moves under the finger when one leaves "Bitenler". */}
      <TapShield key={onSale.size} />
    </KeyboardRoom>
  );
}

const EMPTY_TITLES = new Map<MenuFilter, string>([
  ['off', 'Biten ürün yok'],
  ['dead', 'Satmayan ürün yok'],
]);

const styles = StyleSheet.create({
  head: { gap: space.md, padding: space.lg, paddingTop: space.xs },
  cards: { gap: space.md },
  filters: { marginHorizontal: -space.lg },
});
