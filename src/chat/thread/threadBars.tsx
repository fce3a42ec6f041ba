import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, type TextInputInstance, View } from 'react-native';
import Animated, { FadeIn, FadeInDown, FadeOut, ReduceMotion } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { MessagePin } from '@/api/records/chat';
import { focusSoon } from '@/chat/composer/focusSoon';
import { Q_MIN } from '@/chat/engine/messages/messageSearch';
import { shortName } from '@/chat/engine/messages/shortName';
import { CalendarClock, ChevronDown, ChevronRight, ChevronUp, List, Pin, Search, X } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, IconButton, PlainButton, PlainInput } from '@/ui/uiKit';

export { KioSheet } from '@/chat/kio/KioSheet';

const firstWord = (name: string): string => shortName(name.split(' ')[0] ?? '');
const shownPreview = ({ preview }: MessagePin): string => preview || 'Mesaj';

const MAX_SEGMENTS = 4;
const barIn = FadeInDown.duration(160).reduceMotion(ReduceMotion.System);
const barOut = FadeOut.duration(120).reduceMotion(ReduceMotion.System);
const stripIn = FadeIn.duration(150).reduceMotion(ReduceMotion.System);

interface PinnedBarProps {
  /** In the server's order. */
  pins: readonly MessagePin[];
  accent: string;
  onJump(messageId: number): void;
  onList(): void;
}

/** A tap jumps to the pinned message and then shows the next one. */
export function PinnedBar({ pins, accent, onJump, onList }: PinnedBarProps) {
  const [taps, setTaps] = useState(0);
  const count = pins.length;
  const place = count ? taps % count : 0;
  const pin = pins[place];
  if (!pin) return null;

  const segments = Math.min(count, MAX_SEGMENTS);
  const jump = () => {
    haptic.select();
    onJump(pin.message_id);
    setTaps(taps + 1);
  };
  return (
    <Animated.View entering={barIn} exiting={barOut} style={styles.pinned}>
      <PlainButton
        onPress={jump}
        aria-label={`Sabitlenen mesaj ${place + 1} / ${count}: ${shownPreview(pin)}. Mesaja gitmek için dokunun`}
        style={styles.pinnedTap}
        lit={alpha(colors.white, 0.05)}
      >
        <View style={styles.segments}>
          {Array.from({ length: segments }, (_, at) => (
            <View
              key={at}
              style={[styles.segment, { backgroundColor: at === place % segments ? accent : alpha(accent, 0.3) }]}
            />
          ))}
        </View>
        <View style={layout.fill}>
          <Text style={[styles.pinnedTitle, { color: accent }]}>
            {count === 1 ? 'Sabitlenen mesaj' : `Sabitlenen mesaj ${place + 1}/${count}`}
          </Text>
          <Text numberOfLines={1} style={styles.pinnedText}>
            {pin.user_name ? <Text style={styles.bold}>{`${firstWord(pin.user_name)}: `}</Text> : null}
            {shownPreview(pin)}
          </Text>
        </View>
      </PlainButton>
      <IconButton label="Tüm sabitlenenler" onPress={onList}>
        {count > 1 ? <List size={20} color={colors.textMuted} /> : <Pin size={18} color={colors.textMuted} />}
      </IconButton>
    </Animated.View>
  );
}

interface PinsListProps {
  pins: readonly MessagePin[];
  canPin: boolean;
  onJump(messageId: number): void;
  onUnpin(messageId: number): void;
}

export function PinsList({ pins, canPin, onJump, onUnpin }: PinsListProps) {
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.pinList} contentContainerStyle={styles.pinRows}>
      {pins.map((pin) => (
        <View key={pin.message_id} style={styles.pinRow}>
          <PlainButton onPress={() => onJump(pin.message_id)} style={styles.pinTap} lit={alpha(colors.white, 0.05)}>
            <Text numberOfLines={2} style={type.body}>
              {shownPreview(pin)}
            </Text>
            <Text numberOfLines={1} style={styles.caption}>
              {shortName(pin.user_name)}
              {pin.pinned_by ? ` · ${firstWord(pin.pinned_by.name)} sabitledi` : ''}
            </Text>
          </PlainButton>
          {canPin && (
            <IconButton label="Sabitlemeyi kaldır" onPress={() => onUnpin(pin.message_id)}>
              <X size={19} color={colors.textMuted} />
            </IconButton>
          )}
        </View>
      ))}
    </ScrollView>
  );
}

/** The bar is drawn before the keyboard opens. */
const FOCUS_DELAY_MS = 80;

interface ThreadSearchBarProps {
  query: string;
  onQuery(text: string): void;
  count: number;
  index: number;
  /** To the newer match. */
  onPrev(): void;
  /** To the older match. */
  onNext(): void;
  onClose(): void;
  onGlobal(): void;
  accent: string;
}

export function ThreadSearchBar(props: ThreadSearchBarProps) {
  const { query, onQuery, count, index, onPrev, onNext, onClose, onGlobal, accent } = props;
  const { top } = useSafeAreaInsets();
  const input = useRef<TextInputInstance>(null);
  useEffect(() => focusSoon(input, FOCUS_DELAY_MS), []);

  const isSearching = query.trim().length >= Q_MIN;
  const arrowColor = colors.text;
  return (
    <View style={[styles.search, { paddingTop: top + 6 }]}>
      <View style={styles.searchRow}>
        <IconButton label="Aramayı kapat" onPress={onClose}>
          <X size={22} color={colors.text} />
        </IconButton>
        <View style={styles.searchBox}>
          <Search size={17} color={colors.textSubtle} />
          <PlainInput
            ref={input}
            value={query}
            onChangeText={onQuery}
            placeholder="Bu sohbette ara"
            aria-label="Bu sohbette ara"
            selectionColor={accent}
            cursorColor={accent}
            returnKeyType="search"
            submitBehavior="submit"
            onSubmitEditing={onNext}
            autoCorrect={false}
            style={styles.searchInput}
          />
          {isSearching && (
            <Text accessibilityLiveRegion="polite" style={styles.counter}>
              {count > 0 ? `${index + 1}/${count}` : '0'}
            </Text>
          )}
        </View>
        <IconButton label="Daha eski sonuç" disabled={count === 0} onPress={onNext} size={36}>
          <ChevronUp size={22} color={arrowColor} />
        </IconButton>
        <IconButton label="Daha yeni sonuç" disabled={count === 0} onPress={onPrev} size={36}>
          <ChevronDown size={22} color={arrowColor} />
        </IconButton>
      </View>
      {isSearching && (
        <PlainButton onPress={onGlobal} role="link" hitSlop={6} style={styles.global} fade={0.7}>
          <Text style={[styles.globalText, { color: accent }]}>Eski mesajlarda ve tüm sohbetlerde ara</Text>
          <ChevronRight size={16} color={accent} />
        </PlainButton>
      )}
    </View>
  );
}

/** Opens the scheduled messages. */
export function ScheduledStrip({ count, onPress }: { count: number; onPress(): void }) {
  if (count <= 0) return null;
  return (
    <Animated.View entering={stripIn}>
      <PlainButton
        onPress={onPress}
        aria-label={`${count} zamanlanmış mesaj, görmek için dokunun`}
        style={styles.strip}
        lit={alpha(colors.white, 0.05)}
      >
        <CalendarClock size={16} color={colors.info} />
        <Text style={styles.stripText}>{count} zamanlanmış mesaj</Text>
        <ChevronRight size={16} color={colors.textSubtle} />
      </PlainButton>
    </Animated.View>
  );
}

const line = { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.borderStrong };
const ground = 'rgba(13,13,17,0.92)';

const styles = StyleSheet.create({
  bold: { fontWeight: '700' },
  caption: { ...type.caption, marginTop: 2 },

  pinned: { ...line, ...layout.row, paddingRight: 8, backgroundColor: ground },
  pinnedTap: { ...layout.row, flex: 1, gap: 10, paddingVertical: 7, paddingLeft: 14 },
  segments: { width: 3, alignSelf: 'stretch', gap: 2, paddingVertical: 1 },
  segment: { flex: 1, borderRadius: 2 },
  pinnedTitle: { fontSize: 12.5, lineHeight: 17, fontWeight: '700' },
  pinnedText: { ...type.small, color: colors.text },

  pinList: { flexGrow: 0 },
  pinRows: { paddingHorizontal: 12, paddingBottom: 8 },
  pinRow: { ...layout.row, gap: 4 },
  pinTap: { flex: 1, minWidth: 0, paddingVertical: 10, paddingHorizontal: 8, borderRadius: radius.sm },

  search: { backgroundColor: ground, paddingHorizontal: 8, paddingBottom: 8, ...line },
  searchRow: { ...layout.row, minHeight: 48 },
  searchBox: {
    ...layout.row,
    flex: 1,
    gap: 8,
    minHeight: 40,
    marginHorizontal: 4,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  searchInput: { fontSize: type.body.fontSize, minHeight: 40, padding: 0 },
  counter: { ...type.caption, fontVariant: ['tabular-nums'] },
  global: { ...layout.row, gap: 2, paddingVertical: 6, paddingHorizontal: 12 },
  globalText: { fontSize: 13.5, fontWeight: '600' },

  strip: { ...line, ...layout.row, gap: 8, minHeight: 38, paddingHorizontal: 16, backgroundColor: ground },
  stripText: { ...type.small, flex: 1, color: colors.text },
});
