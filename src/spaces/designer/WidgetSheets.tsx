import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { RoomWidget } from '@/api/records/spaces';
import { Sheet } from '@/business/core/biz';
import { toast } from '@/services/toastStore';
import { layout, space } from '@/ui/theme';
import { Button, Chip, Field } from '@/ui/uiKit';
import { TimeField } from '../core/spaceKit';
import { typedMoment } from '../core/spaceRules';
import { LINKS_MAX, leaderboardRows, ROWS_MAX, type TypedLink, type TypedRow, typedLinks } from './designRules';

const DAYS = [0, 1, 2, 3, 5, 7] as const;
const dayLabel = (days: number) => ['Bugün', 'Yarın'][days] ?? `${days} gün sonra`;

/** The widgets that are made in a panel of their own. */
export type EditedWidget = 'countdown' | 'leaderboard' | 'links';

interface WidgetSheetsProps {
  open: EditedWidget | null;
  onClose: () => void;
  /** Pins the widget that was made. */
  onMade: (widget: RoomWidget) => void;
}

const DoneButton = ({ onPress }: { onPress: () => void }) => (
  <Button title="Tamam" onPress={onPress} style={styles.done} />
);

/** Keep what was typed for as long as the designer is open. */
export function WidgetSheets({ open, onClose, onMade }: WidgetSheetsProps) {
  const make = (widget: RoomWidget) => {
    onMade(widget);
    onClose();
  };
  return (
    <>
      <CountdownSheet visible={open === 'countdown'} onClose={onClose} onMade={make} />
      <LeaderboardSheet visible={open === 'leaderboard'} onClose={onClose} onMade={make} />
      <LinksSheet visible={open === 'links'} onClose={onClose} onMade={make} />
    </>
  );
}

interface SheetProps {
  visible: boolean;
  onClose: () => void;
  onMade: (widget: RoomWidget) => void;
}

function CountdownSheet({ visible, onClose, onMade }: SheetProps) {
  const [title, setTitle] = useState('');
  const [days, setDays] = useState(1);
  const [time, setTime] = useState('21:00');

  function done() {
    const at = typedMoment(days, time);
    if (at) onMade({ type: 'countdown', title: title.trim() || 'Geri sayım', at: at.toISOString() });
    else toast.info('Saat', 'Saati 21:00 gibi yazın.');
  }

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Geri sayım"
      subtitle="Odanın üstünde kalan süreyi gösterir"
      footer={<DoneButton onPress={done} />}
    >
      <View style={styles.form}>
        <Field
          aria-label="Başlık"
          placeholder="Başlık (ör. Oyun gecesine)"
          value={title}
          onChangeText={setTitle}
          maxLength={40}
        />
        <View role="tablist" aria-label="Gün" style={styles.days}>
          {DAYS.map((one) => (
            <Chip key={one} label={dayLabel(one)} active={one === days} onPress={() => setDays(one)} />
          ))}
        </View>
        <TimeField value={time} onChangeText={setTime} />
      </View>
    </Sheet>
  );
}

const changed = <Row,>(rows: readonly Row[], index: number, change: Partial<Row>): Row[] =>
  rows.map((row, i) => (i === index ? { ...row, ...change } : row));

function LeaderboardSheet({ visible, onClose, onMade }: SheetProps) {
  const [rows, setRows] = useState<TypedRow[]>([{ name: '', score: '' }]);

  function done() {
    const made = leaderboardRows(rows);
    if (made.length) onMade({ type: 'leaderboard', title: 'Sıralama', rows: made });
    else toast.info('Sıralama boş', 'En az bir satır yazın.');
  }

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Sıralama tablosu"
      subtitle="Ad ve puan; büyükten küçüğe sıralanır"
      footer={<DoneButton onPress={done} />}
    >
      <View style={styles.form}>
        {rows.map(({ name, score }, index) => (
          <View key={index} style={styles.row}>
            <View style={layout.fill}>
              <Field
                aria-label={`${index + 1}. ad`}
                placeholder="Ad"
                value={name}
                onChangeText={(text) => setRows(changed(rows, index, { name: text }))}
                maxLength={30}
              />
            </View>
            <View style={styles.score}>
              <Field
                aria-label={`${index + 1}. puan`}
                placeholder="Puan"
                keyboardType="number-pad"
                value={score}
                onChangeText={(text) => setRows(changed(rows, index, { score: text.replace(/[^\d-]/g, '') }))}
                maxLength={6}
              />
            </View>
          </View>
        ))}
        {rows.length < ROWS_MAX ? (
          <Button
            title="+ Satır ekle"
            variant="ghost"
            size="md"
            onPress={() => setRows([...rows, { name: '', score: '' }])}
          />
        ) : null}
      </View>
    </Sheet>
  );
}

function LinksSheet({ visible, onClose, onMade }: SheetProps) {
  const [links, setLinks] = useState<TypedLink[]>([{ label: '', url: '' }]);

  function done() {
    const made = typedLinks(links);
    if (made.length) onMade({ type: 'links', title: 'Bağlantılar', links: made });
    else toast.info('Bağlantı', 'https:// ile başlayan en az bir bağlantı yazın.');
  }

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Bağlantılar"
      subtitle="Yalnızca https:// bağlantıları"
      footer={<DoneButton onPress={done} />}
    >
      <View style={styles.form}>
        {links.map(({ label, url }, index) => (
          <View key={index} style={styles.pair}>
            <Field
              aria-label={`${index + 1}. bağlantı adı`}
              placeholder="Ad (ör. Yayın kanalı)"
              value={label}
              onChangeText={(text) => setLinks(changed(links, index, { label: text }))}
              maxLength={30}
            />
            <Field
              aria-label={`${index + 1}. bağlantı adresi`}
              placeholder="https://"
              autoCapitalize="none"
              autoCorrect={false}
              keyboardType="url"
              value={url}
              onChangeText={(text) => setLinks(changed(links, index, { url: text }))}
            />
          </View>
        ))}
        {links.length < LINKS_MAX ? (
          <Button
            title="+ Bağlantı ekle"
            variant="ghost"
            size="md"
            onPress={() => setLinks([...links, { label: '', url: '' }])}
          />
        ) : null}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12, paddingVertical: 4 },
  days: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  score: { width: 104 },
  pair: { gap: 8 },
  done: { marginHorizontal: space.lg, marginTop: space.sm },
});
