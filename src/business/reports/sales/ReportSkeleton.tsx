import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/theme';
import { Skeleton } from '@/ui/uiKit';
import { Card } from '../../core/biz';

/**
 * Heights of the bars, which also serve as their React keys, so no value may occur twice. The
 * tallest, 110, fits the row's 140. Ten bars of 8% fill 80% of the width and the rest becomes the
 * gaps.
 */
const BARS = [40, 70, 55, 90, 65, 110, 80, 50, 95, 60];

const Label = () => <Skeleton width={90} height={12} />;

export const ReportSkeleton = () => (
  <View style={styles.cards}>
    <Card>
      <Label />
      <Skeleton width="60%" height={34} />
      <View style={styles.pair}>
        <Skeleton width="30%" height={28} />
        <Skeleton width="30%" height={28} />
      </View>
    </Card>
    <Card>
      <Label />
      <View style={styles.bars}>
        {BARS.map((height) => (
          <Skeleton key={height} width="8%" height={height} radius={4} />
        ))}
      </View>
    </Card>
    <Card>
      <Label />
      <Skeleton width={110} height={110} radius={55} style={styles.ring} />
      <Skeleton width="80%" height={13} />
      <Skeleton width="65%" height={13} />
      <Skeleton width="50%" height={13} />
    </Card>
  </View>
);

/**
 * Not scrollable: cards beyond the available height are clipped.
 */
const styles = StyleSheet.create({
  cards: { flex: 1, gap: space.md, paddingHorizontal: space.lg, overflow: 'hidden' },
  pair: { flexDirection: 'row', gap: space.xl },
  bars: { height: 140, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between' },
  ring: { alignSelf: 'center' },
});
