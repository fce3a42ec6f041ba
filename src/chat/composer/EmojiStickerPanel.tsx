import { useState } from 'react';
import { FlatList, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { STICKER_KEYS, Sticker, stickerLabel } from '@/ui/pixel/stickers';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import type { EmojiCategory } from './emojiCategories';
import { recentEmoji, rememberEmoji } from './recentEmoji';

const COLUMNS = 8;
const TABS = [
  { key: 'emoji', label: 'Emoji' },
  { key: 'stickers', label: 'Pemmo-san' },
] as const;

/** Loaded with the first panel, because the table is large. */
const allCategories = () => (require('./emojiCategories') as typeof import('./emojiCategories')).EMOJI_CATEGORIES;

function shownCategories(): readonly EmojiCategory[] {
  const recent = recentEmoji();
  const own = { id: 'recent', label: 'Son kullanılanlar', icon: '🕘', list: recent };
  return recent.length ? [own, ...allCategories()] : allCategories();
}

function knownStickers(stickers: readonly string[] | undefined): readonly string[] {
  return stickers?.length ? stickers.filter((key) => STICKER_KEYS.includes(key)) : STICKER_KEYS;
}

const emojiOf = (entry: string) => entry.split(' ', 1)[0]!;

interface EmojiStickerPanelProps {
  onEmoji: (emoji: string) => void;
  onSticker: (key: string) => void;
  /** The stickers that the server offers. */
  stickers?: readonly string[];
  accent: string;
}

/** Shown in place of the keyboard. */
export function EmojiStickerPanel({ onEmoji, onSticker, stickers, accent }: EmojiStickerPanelProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('emoji');
  // Not updated by taps, so that no emoji moves under the finger.
  const [categories, setCategories] = useState(shownCategories);
  const [index, setIndex] = useState(0);

  return (
    <View style={styles.panel}>
      <View role="tablist" style={styles.tabs}>
        {TABS.map(({ key, label }) => {
          const active = key === tab;
          return (
            <Pressable
              key={key}
              onPress={() => {
                if (active) return;
                setTab(key);
                setCategories(shownCategories());
              }}
              role="tab"
              aria-selected={active}
              style={[styles.tab, active && { backgroundColor: alpha(accent, 0.22) }]}
            >
              <Text style={[styles.tabLabel, active && styles.activeLabel]}>{label}</Text>
            </Pressable>
          );
        })}
      </View>
      {tab === 'emoji' ? (
        <EmojiGrid categories={categories} index={index} onIndex={setIndex} onEmoji={onEmoji} />
      ) : (
        <ScrollView contentContainerStyle={styles.stickers}>
          {knownStickers(stickers).map((key) => (
            <PlainButton
              key={key}
              onPress={() => {
                haptic.light();
                onSticker(key);
              }}
              aria-label={`Çıkartma: ${stickerLabel(key)}`}
              style={styles.sticker}
              lit={colors.surface2}
            >
              <Sticker name={key} size={76} />
            </PlainButton>
          ))}
        </ScrollView>
      )}
    </View>
  );
}

interface EmojiGridProps {
  categories: readonly EmojiCategory[];
  index: number;
  onIndex: (index: number) => void;
  onEmoji: (emoji: string) => void;
}

function EmojiGrid({ categories, index, onIndex, onEmoji }: EmojiGridProps) {
  const current = categories[index] ?? categories.at(-1)!;
  return (
    <>
      <FlatList
        key={current.id}
        data={current.list}
        keyExtractor={emojiOf}
        numColumns={COLUMNS}
        // In rows.
        initialNumToRender={5}
        maxToRenderPerBatch={4}
        windowSize={5}
        removeClippedSubviews
        renderItem={({ item }) => <EmojiCell emoji={emojiOf(item)} onEmoji={onEmoji} />}
        contentContainerStyle={styles.grid}
      />
      <View style={styles.categories}>
        {categories.map((category, at) => {
          const active = category === current;
          return (
            <PlainButton
              key={category.id}
              onPress={() => onIndex(at)}
              aria-label={category.label}
              aria-pressed={active}
              accessibilityState={{ selected: active }}
              style={[styles.category, active ? styles.currentCategory : styles.otherCategory]}
            >
              <Text maxFontSizeMultiplier={1.5} style={styles.categoryIcon}>
                {category.icon}
              </Text>
            </PlainButton>
          );
        })}
      </View>
    </>
  );
}

function EmojiCell({ emoji, onEmoji }: { emoji: string; onEmoji: (emoji: string) => void }) {
  return (
    <PlainButton
      onPress={() => {
        haptic.select();
        rememberEmoji(emoji);
        onEmoji(emoji);
      }}
      aria-label={emoji}
      style={styles.cell}
      lit={colors.surface2}
    >
      {/* Larger ones would lie over each other. */}
      <Text allowFontScaling={false} style={styles.emoji}>
        {emoji}
      </Text>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, borderTopWidth: 1, borderTopColor: colors.border },
  tabs: { flexDirection: 'row', gap: 8, paddingHorizontal: 10, paddingVertical: 6 },
  tab: { ...layout.centred, flex: 1, minHeight: 36, borderRadius: radius.pill },
  tabLabel: { ...type.small, fontWeight: '600' },
  activeLabel: { color: colors.text },
  grid: { paddingHorizontal: 6 },
  cell: { ...layout.centred, width: `${100 / COLUMNS}%`, aspectRatio: 1, borderRadius: 10 },
  emoji: { fontSize: 28, lineHeight: 36, color: colors.text },
  categories: {
    flexDirection: 'row',
    paddingHorizontal: 6,
    paddingVertical: 4,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  category: { ...layout.centred, flex: 1, height: 44, borderRadius: radius.sm },
  currentCategory: { backgroundColor: colors.surface3 },
  otherCategory: { opacity: 0.55 },
  categoryIcon: { fontSize: 20, lineHeight: 26, color: colors.text },
  stickers: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 6, paddingBottom: 6 },
  sticker: { ...layout.centred, width: '25%', height: 88, borderRadius: radius.md },
});
