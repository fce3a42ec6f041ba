/*
 * Draws the ready-made bots of the store in two forms: a large featured card and a compact list
 * row. Both take the whole store view together with one bot and pass them to `useBotButton`, which
 * supplies the press handler and the `adding` flag. Whether a bot counts as added is read from
 * `installed` in the listing, so the button's look follows the data and not a local switch. Icons
 * and colours of the rows come from a table keyed by the listing's `icon`.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { BotListing, BotStoreView } from '@/api/records/spaces';
import { Bot, ChartColumn, Check, type LucideIcon, Music, RadioTower, ShieldCheck, Trophy } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { LINE, MONO } from '../core/spaceKit';
import { num } from '../core/spaceRules';
import { useBotButton } from './useBotStore';

/**
 * How a row's icon is drawn: the symbol, the background of the square behind it and the colour of
 * the symbol itself.
 */
interface Look {
  Icon: LucideIcon;
  square: string;
  color: string;
}

/**
 * Keyed by the `icon` string of a listing. With a `Map`, only the keys entered here can match; a
 * plain object would also answer to inherited names such as "constructor".
 */
const LOOKS = new Map<string, Look>([
  ['trophy', { Icon: Trophy, square: '#2a1a0f', color: '#fb923c' }],
  ['radio', { Icon: RadioTower, square: '#2a0f14', color: '#f87171' }],
  ['shield', { Icon: ShieldCheck, square: '#14102a', color: '#a78bfa' }],
  ['music', { Icon: Music, square: '#0f2418', color: '#4ade80' }],
  ['chart', { Icon: ChartColumn, square: '#0c1d2a', color: '#38bdf8' }],
]);
/**
 * Used for any `icon` without an entry above, so a listing with a new icon name still gets a
 * complete row.
 */
const OTHER: Look = { Icon: Bot, square: '#1c1c21', color: '#a1a1aa' };

interface BotProps {
  /**
   * The whole view is needed only for the button hook; the cards draw from `bot` alone.
   */
  store: BotStoreView;
  bot: BotListing;
}

/** The bot of the week. */
export function FeaturedBot({ store, bot }: BotProps) {
  // While `adding` is true the button is disabled, dimmed and announced as busy. An installed bot
  // does not disable it, so `press` is also called for bots that are already added.
  const { adding, press } = useBotButton(store, bot);
  const { name, about, installed, spaces_count } = bot;
  // The gradient comes first and is positioned absolutely, so it lies behind the content, and the
  // card's `overflow: 'hidden'` cuts it to the rounded corners. The trophy is fixed here and does
  // not depend on the bot's `icon`. The label joins the name and the state, for example "Skor
  // ekle" before and "Skor ekli" after adding, because "Ekle" alone would not tell a screen reader
  // user which bot is meant.
  return (
    <View style={styles.featured}>
      <LinearGradient
        colors={['#7c2d12', '#1c0f08']}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <Text style={styles.caption}>HAFTANIN BOTU</Text>
      <View style={styles.featuredHead}>
        <LinearGradient colors={['#fb923c', '#c2410c']} style={styles.trophy}>
          <Trophy size={25} color={colors.white} />
        </LinearGradient>
        <View style={layout.fill}>
          <Text role="heading" style={styles.featuredName}>
            {name}
          </Text>
          <Text style={styles.featuredAbout}>{about}</Text>
        </View>
      </View>
      <View style={styles.featuredFoot}>
        <Text style={styles.spread}>{num(spaces_count)} toplulukta</Text>
        <Pressable
          onPress={press}
          disabled={adding}
          role="button"
          aria-label={`${name} ${installed ? 'ekli' : 'ekle'}`}
          aria-busy={adding}
          style={({ pressed }) => [styles.big, installed && styles.bigAdded, (adding || pressed) && styles.dim]}
        >
          {installed ? <Check size={16} color={colors.text} /> : null}
          <Text style={[styles.bigText, installed && styles.bigTextAdded]}>{installed ? 'Ekli' : 'Ekle'}</Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * `divided` draws a line above the row. The list leaves it off for its first row, so lines appear
 * only between entries.
 */
export function BotRow({ store, bot, divided }: BotProps & { divided: boolean }) {
  const { adding, press } = useBotButton(store, bot);
  const { name, about, icon, official, installed } = bot;
  // "music" gives the green note on a dark green square; an unknown name gives the grey robot.
  const { Icon, square, color } = LOOKS.get(icon) ?? OTHER;
  // Name and description are cut to one line each. The name can shrink, so a long one makes room
  // for the tag of an official bot. The button is 36 high, and `hitSlop` of 8 on each side raises
  // the area that takes a touch to 52.
  return (
    <View style={[styles.row, divided && styles.divided]}>
      <View style={[styles.square, { backgroundColor: square }]}>
        <Icon size={20} color={color} />
      </View>
      <View style={layout.fill}>
        <View style={styles.nameLine}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          {official ? <Text style={styles.tag}>Mirelo</Text> : null}
        </View>
        <Text numberOfLines={1} style={styles.about}>
          {about}
        </Text>
      </View>
      <Pressable
        onPress={press}
        disabled={adding}
        role="button"
        aria-label={`${name} ${installed ? 'ekli' : 'ekle'}`}
        aria-busy={adding}
        hitSlop={8}
        style={({ pressed }) => [installed ? styles.added : styles.add, (adding || pressed) && styles.dim]}
      >
        {installed ? <Check size={15} color="#4ade80" /> : null}
        <Text style={installed ? styles.addedText : styles.addText}>{installed ? 'Ekli' : 'Ekle'}</Text>
      </Pressable>
    </View>
  );
}

/**
 * Base of the buttons in both forms: spread into `big` and `add`, and used unchanged as `added`. A
 * change here reaches all three; `big` overrides the height with 42.
 */
const button = { minHeight: 36, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5 } as const;

/**
 * The two buttons switch state differently. `bigAdded` is laid over `big` and replaces only the
 * background, so the padding and size stay. In a row `added` takes the place of `add`, which drops
 * the light background and the side padding and leaves a bare check mark with its text.
 */
const styles = StyleSheet.create({
  dim: { opacity: 0.5 },
  featured: { gap: 13, padding: 16, borderRadius: 18, overflow: 'hidden' },
  caption: { fontFamily: MONO, fontSize: 11, lineHeight: 16, letterSpacing: 1, color: '#fdba74' },
  featuredHead: { ...layout.row, gap: 13 },
  trophy: { ...layout.centred, width: 52, height: 52, borderRadius: 16 },
  featuredName: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: colors.text },
  featuredAbout: { fontSize: 13.5, lineHeight: 19, color: '#fed7aa' },
  featuredFoot: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  spread: { flexGrow: 1, fontSize: 12.5, lineHeight: 17, color: '#fdba74' },
  big: { ...button, minHeight: 42, paddingHorizontal: 22, borderRadius: 13, backgroundColor: '#fb923c' },
  bigAdded: { backgroundColor: 'rgba(0,0,0,0.45)' },
  bigText: { fontSize: 14.5, fontWeight: '700', color: '#1c0f08' },
  bigTextAdded: { color: colors.text },
  row: { ...layout.row, minHeight: 64, gap: 12, paddingVertical: 10 },
  divided: { borderTopWidth: 1, borderTopColor: LINE },
  square: { ...layout.centred, width: 42, height: 42, borderRadius: 13 },
  nameLine: { ...layout.row, gap: 7 },
  name: { flexShrink: 1, fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: colors.text },
  tag: {
    paddingHorizontal: 6,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: 'rgba(139,92,246,0.22)',
    fontSize: 10.5,
    lineHeight: 16,
    fontWeight: '600',
    color: '#c4b5fd',
  },
  about: { fontSize: 12.5, lineHeight: 17, color: colors.textMuted },
  add: { ...button, paddingHorizontal: 15, borderRadius: 11, backgroundColor: '#f4f4f5' },
  addText: { fontSize: 13, fontWeight: '600', color: '#09090b' },
  added: button,
  addedText: { fontSize: 13, fontWeight: '600', color: '#4ade80' },
});
