import type { UseQueryResult } from '@tanstack/react-query';
import { StyleSheet, Text, View } from 'react-native';
import { errorMessage } from '@/api/errors';
import { formatMoney, formatNumber, formatPercent } from '@/api/formatters';
import type { TopItem, TopItemsReport, TopItemsSort } from '@/api/records/business';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, space, type } from '@/ui/theme';
import { Button, Segments, Skeleton } from '@/ui/uiKit';
import { Card } from '../../core/biz';
import { ShareBar } from '../../core/kit/bizCharts';

interface TopItemsCardProps {
  query: Pick<UseQueryResult<TopItemsReport>, 'data' | 'error' | 'refetch'>;
  sort: TopItemsSort;
  onSort: (sort: TopItemsSort) => void;
  color: string;
}

export function TopItemsCard({ query: { data, error, refetch }, sort, onSort, color }: TopItemsCardProps) {
  return (
    <Card title="En çok satanlar" right={<Segments small items={SORTS} value={sort} onChange={onSort} />}>
      {data ? (
        <TopRows items={data.items} sort={sort} color={color} />
      ) : error ? (
        <>
          <Text style={type.small}>{errorMessage(error)}</Text>
          <Button title="Yeniden dene" variant="secondary" size="md" onPress={() => void refetch()} />
        </>
      ) : (
        (['70%', '60%', '50%', '40%'] as const).map((width) => (
          <View key={width} style={styles.waiting}>
            <Skeleton width={width} height={13} />
            <Skeleton width="100%" height={6} radius={3} />
          </View>
        ))
      )}
    </Card>
  );
}

function TopRows({ items, sort, color }: { items: TopItem[]; sort: TopItemsSort; color: string }) {
  if (!items.length) return <Text style={type.small}>Bu aralıkta satılan ürün yok.</Text>;
  const max = Math.max(...items.map((item) => item.share_pct));
  return (
    <View>
      {items.map((item, index) => (
        <TopRow key={index} rank={index + 1} item={item} sort={sort} max={max} color={color} first={index === 0} />
      ))}
    </View>
  );
}

interface TopRowProps {
  rank: number;
  item: TopItem;
  sort: TopItemsSort;
  max: number;
  color: string;
  first: boolean;
}

function TopRow({ rank, item: { name, qty, total, share_pct }, sort, max, color, first }: TopRowProps) {
  const large = useLargeLetters();
  const figures = [`${formatNumber(qty)} adet`, formatMoney(total)];
  const [main, other] = sort === 'qty' ? figures : figures.reverse();
  return (
    <View style={[styles.row, !first && styles.ruled]}>
      <Text style={styles.rank}>{rank}</Text>
      <View style={styles.item}>
        <View style={styles.title}>
          <Text numberOfLines={2} style={[styles.name, large && styles.ownLine]}>
            {name}
          </Text>
          <Text style={type.number}>{main}</Text>
        </View>
        <ShareBar value={share_pct} max={max} color={color} />
        <Text style={type.caption}>{`${other}  ·  ciroda ${formatPercent(share_pct)}`}</Text>
      </View>
    </View>
  );
}

const SORTS = [
  ['qty', 'Adet', 'Adet sırasına göre'],
  ['total', 'Tutar', 'Tutar sırasına göre'],
] as const;

const styles = StyleSheet.create({
  waiting: { gap: space.sm, paddingVertical: space.xs },
  row: { flexDirection: 'row', gap: space.sm, paddingVertical: space.md },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  rank: { ...type.number, minWidth: 22, color: colors.textSubtle },
  item: { flex: 1, gap: 6 },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.md },
  name: { ...type.bodyStrong, flexGrow: 1, flexBasis: 110 },
  ownLine: { flexBasis: '100%' },
});
