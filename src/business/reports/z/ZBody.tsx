import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatDayLong } from '@/api/businessDays';
import { FitText } from '@/platform/fitText';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Card, FigureRow, ToneChip, toneColor } from '../../core/biz';
import { cashChip } from './cashDifference';
import { closingText } from './periodText';
import type { ZKvRow, ZReportModel, ZSection } from './zReportModel';

export function ZBody({ model }: { model: ZReportModel }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}>
      <Head model={model} />
      {!model.hasSnapshot && (
        <Text style={type.small}>Bu kapanışın ayrıntılı dökümü kaydedilmemiş; yalnızca özet gösteriliyor.</Text>
      )}
      {model.sections.map((section) => (
        <Card key={section.key} title={section.title}>
          {section.kind === 'table' ? (
            <TaxTable section={section} />
          ) : (
            <View>
              {section.rows.map((row, index) => (
                <KvRow key={index} row={row} first={index === 0} />
              ))}
            </View>
          )}
        </Card>
      ))}
    </ScrollView>
  );
}

function Head({ model: { zNo, branch, day, period, closedAt, closedBy, diff } }: { model: ZReportModel }) {
  const cash = cashChip(diff);
  const closing = closingText(closedAt);
  return (
    <Card>
      <View style={styles.head}>
        <View>
          <Text style={type.label}>Z RAPORU</Text>
          <Text style={type.display}>{zNo === undefined ? 'Z' : `Z ${zNo}`}</Text>
        </View>
        <ToneChip label={cash.label} tone={cash.tone} />
      </View>
      <View style={styles.facts}>
        {branch && <Text style={type.bodyStrong}>{branch}</Text>}
        {day && <Text style={styles.fact}>{`İş günü: ${formatDayLong(day)}`}</Text>}
        {period && <Text style={styles.fact}>{`Dönem: ${period}`}</Text>}
      </View>
      {(closing || closedBy) && (
        <View style={styles.closing}>
          {closing ? <Text style={type.small}>{`Kapanış: ${closing}`}</Text> : null}
          {closedBy && <Text style={type.small}>{`Kapatan: ${closedBy}`}</Text>}
        </View>
      )}
    </Card>
  );
}

function KvRow({ row: { label, value, sub, tone, strong, highlight }, first }: { row: ZKvRow; first: boolean }) {
  const color = tone && tone !== 'muted' ? toneColor(tone) : undefined;
  return (
    <FigureRow
      label={label}
      value={value}
      sub={sub}
      strong={strong}
      color={color}
      ruled={!first && !highlight}
      style={highlight && [styles.highlight, { backgroundColor: alpha(toneColor(tone), 0.1) }]}
    />
  );
}

const LONGEST_CELL = 14;

function TaxTable({ section: { head, rows, foot } }: { section: Extract<ZSection, { kind: 'table' }> }) {
  const lines = foot ? [...rows, foot] : rows;
  const large = useLargeLetters();
  // Four columns of large letters fit no phone, nor do those of long amounts.
  if (large || lines.flat().some(({ length }) => length > LONGEST_CELL)) {
    return lines.map(([rate, ...cells], line) => (
      <View key={line}>
        <Text style={type.bodyStrong}>{`${head[0]}: ${rate}`}</Text>
        {cells.map((cell, column) => (
          <FigureRow key={column} label={head[column + 1]!} value={cell} />
        ))}
      </View>
    ));
  }
  return (
    <View>
      {[head, ...lines].map((cells, line) => (
        <View key={line} style={[styles.line, line > 1 && styles.ruled]}>
          {cells.map((cell, column) => (
            <View key={column} style={column ? layout.fill : styles.rate}>
              <FitText
                style={[
                  line === 0 ? type.caption : styles.cell,
                  cells === foot && styles.foot,
                  column > 0 && styles.right,
                ]}
              >
                {cell}
              </FitText>
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.md, padding: space.lg, paddingTop: space.xs },
  head: { ...layout.row, flexWrap: 'wrap', justifyContent: 'space-between', gap: space.sm },
  facts: { gap: 2 },
  fact: { ...type.body, color: colors.textMuted },
  closing: { gap: 2, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  highlight: { borderRadius: radius.sm, paddingHorizontal: space.sm, marginHorizontal: -space.sm },
  line: { flexDirection: 'row', gap: space.sm, paddingVertical: 6 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  rate: { width: 56 },
  right: { textAlign: 'right' },
  cell: { ...type.number, fontSize: 14, fontWeight: '400' },
  foot: { fontWeight: '800' },
});
