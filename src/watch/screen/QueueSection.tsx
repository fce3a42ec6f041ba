/*
 * Lists the films that wait their turn, with buttons to add one, go on to the next and take one
 * out. The list comes from the session and is never changed here: presses go to the view's
 * actions, and the section shows whatever queue the session then has. Anybody may open the sheet
 * for adding.
 */
import { Image } from 'expo-image';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Globe, ListPlus, ListVideo, SkipForward, X } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { providerLabel } from '../sources/mediaLinks';
import type { StageView } from './stageView';

/** What plays next. */
export function QueueSection({ view }: { view: StageView }) {
  // Who manages may go on to the next film and take out any item. Others get the remove button
  // only on items whose `by_id` is their own.
  const { facts, session, manages, actions, openSheet } = view;
  // A session without a queue counts as one with an empty queue. The same film may stand in it
  // twice, so the row keys join index and address, and removal passes the index along with the
  // item. The shield's key is made of all addresses in order: when the queue changes, React mounts
  // a new shield.
  const queue = session.queue ?? [];
  // Undefined for an empty queue, which hides the count and the button for the next film, and
  // shows the text that invites adding.
  const [first] = queue;
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <ListVideo size={16} color={colors.textSubtle} />
        <Text style={styles.label}>SIRADAKİLER{first ? ` · ${queue.length}` : ''}</Text>
        {manages && first && (
          <Pill text="Sıradaki" label="Sıradakine geç" onPress={() => actions.next(first)}>
            <SkipForward size={15} color={colors.text} />
          </Pill>
        )}
        <Pill text="Ekle" label="Sıraya ekle" onPress={() => openSheet('queue')}>
          <ListPlus size={15} color={colors.text} />
        </Pill>
      </View>
      {queue.map((item, index) => (
        <View key={`${index} ${item.url}`} style={styles.row}>
          {item.thumb ? (
            <Image accessibilityLabel="" source={{ uri: item.thumb }} contentFit="cover" style={styles.thumb} />
          ) : (
            <View style={styles.thumb}>
              <Globe size={18} color={colors.textSubtle} />
            </View>
          )}
          <View style={layout.fill}>
            <Text numberOfLines={1} style={type.bodyStrong}>
              {item.title}
            </Text>
            <Text numberOfLines={1} style={type.caption}>
              {providerLabel(item.provider, item.site)} · {item.by}
            </Text>
          </View>
          {(manages || item.by_id === facts.userId) && (
            <IconButton
              label="Sıradan çıkar"
              onPress={() => actions.removeFromQueue(item, index, facts.userId)}
              tint={colors.surface2}
              size={36}
            >
              <X size={16} color={colors.text} />
            </IconButton>
          )}
        </View>
      ))}
      {!first && (
        <Text style={type.small}>
          Sıra boş. Herkes video, dizi ya da şarkı ekleyebilir; bitince sıradaki otomatik başlar.
        </Text>
      )}
      {/* The next film moves up beneath the finger. */}
      <TapShield key={queue.map(({ url }) => url).join()} />
    </View>
  );
}

interface PillProps {
  text: string;
  /**
   * Read out instead of the short `text`, which says too little without its surroundings.
   */
  label: string;
  onPress: () => void;
  children: ReactNode;
}

/**
 * At its least height of 34, `hitSlop` adds 6 above and below, so a finger has 46 to hit.
 */
const Pill = ({ text, label, onPress, children }: PillProps) => (
  <PlainButton onPress={onPress} aria-label={label} hitSlop={6} style={styles.pill} fade={0.7}>
    {children}
    <Text style={styles.pillText}>{text}</Text>
  </PlainButton>
);

/**
 * `thumb` serves both the picture and the box with the globe, so rows line up either way; 80 by 45
 * is 16:9. `label` grows and so pushes the pills to the end of the row.
 */
const styles = StyleSheet.create({
  section: { gap: 10 },
  head: { ...layout.row, flexWrap: 'wrap', gap: 8 },
  label: { ...type.label, flexGrow: 1 },
  row: { ...layout.row, gap: 10 },
  thumb: { ...layout.centred, width: 80, height: 45, borderRadius: radius.xs, backgroundColor: colors.surface2 },
  pill: {
    ...layout.row,
    gap: 6,
    minHeight: 34,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  pillText: { ...type.caption, fontWeight: '700', color: colors.text },
});
