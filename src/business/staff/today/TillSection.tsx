/*
 * Lists the open tills in a card, or says that there are none. Each row names the branch, who
 * opened the till and when, and the opening cash, with the number of receipts large at the right.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatMoney, formatNumber, formatTime, inOneLine } from '@/api/formatters';
import type { OpenTill } from '@/api/records/operations';
import { type } from '@/ui/theme';
import { Card, SplitRow } from '../../core/biz';

export const TillSection = ({ tills }: { tills: OpenTill[] }) => (
  <Card title="Açık kasalar">
    {tills.length === 0 ? (
      <Text style={type.small}>Açık kasa yok</Text>
    ) : (
      <View>
        {tills.map((till, index) => (
          <TillRow key={index} till={till} ruled={index > 0} />
        ))}
      </View>
    )}
  </Card>
);

/**
 * Rows are ruled from the second on, so no rule stands above the first.
 */
function TillRow({ till, ruled }: { till: OpenTill; ruled: boolean }) {
  const { branch, opened_at, opened_by, opening_cash, receipts } = till;
  const time = formatTime(opened_at);
  // The word "açıldı" is added only to a time that exists; an empty time stays empty instead of
  // leaving the word alone. With neither name nor time the whole line is dropped.
  const opened = inOneLine(opened_by, time && `${time} açıldı`);
  return (
    <SplitRow
      ruled={ruled}
      right={
        <>
          <Text style={styles.receipts}>{formatNumber(receipts)}</Text>
          <Text style={type.caption}>fiş</Text>
        </>
      }
    >
      <Text style={type.bodyStrong}>{branch.name}</Text>
      {opened !== '' && <Text style={type.small}>{opened}</Text>}
      <Text style={type.small}>{`Açılış nakdi ${formatMoney(opening_cash)}`}</Text>
    </SplitRow>
  );
}

const styles = StyleSheet.create({ receipts: { ...type.number, fontSize: 22, lineHeight: 28 } });
