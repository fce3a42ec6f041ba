/*
 * Builds an illustration of a team chat from plain views: a conversation card with a poll, a call
 * chip, a pinned-note chip and a sticker laid around it. ChatArt hands the page's props to each
 * Layer, and the Layer places and moves its piece. The pieces themselves hold fixed sample content
 * and take no part in the motion, so a text can change without touching the movement, as long as
 * it still fits its place.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChartColumn, CheckCheck, Mic, Pin, Video } from '@/ui/icons';
import { Sticker } from '@/ui/pixel/stickers';
import { colors, gradients, layout, radius, type } from '@/ui/theme';
import { Layer, type OnPage } from './moving';
import { ArtText, Card, Chip, INTRO_TONES, PollRow } from './pieces';

/**
 * Bar heights of the voice message. With bars 3 wide and gaps of 2, the nine take 43 across, so
 * more of them widen the bubble.
 */
const WAVES = [6, 12, 9, 15, 7, 13, 10, 5, 11];
/**
 * The first four bars are drawn at full strength and the other five at 0.45, as if playback had
 * got that far.
 */
const PLAYED_WAVES = 4;

/** A team's conversation, with what it can do around it. */
export function ChatArt(page: OnPage) {
  // Later layers lie over earlier ones, and speed and float grow in the same order, from 0.12 and
  // 3 for the card to 0.55 and 8 for the sticker. A new layer should take values that fit its
  // depth. The overlaps are intended: the card ends at x = 272 and the poll starts at 174.
  return (
    <>
      <Layer {...page} speed={0.12} float={3} place={{ left: 24, top: 52, width: 248 }}>
        <Conversation />
      </Layer>
      <Layer {...page} speed={0.22} float={4} phase={2.2} place={{ left: 0, top: 262 }}>
        <Chip icon={<Pin size={13} color={INTRO_TONES.warning.ink} />} text="Not sabitlendi" />
      </Layer>
      <Layer {...page} speed={0.34} float={5} phase={1.1} place={{ left: 174, top: 198, width: 146 }}>
        <Poll />
      </Layer>
      <Layer {...page} speed={0.45} float={6} phase={3.4} place={{ right: 0, top: 16 }}>
        <Chip
          icon={
            <View style={styles.call}>
              <Video size={13} color={colors.white} />
            </View>
          }
          text="Görüntülü · 02:14"
        />
      </Layer>
      <Layer {...page} speed={0.55} float={8} phase={0.6} place={{ left: 0, top: 0 }}>
        <View style={styles.sticker}>
          <Sticker name="merhaba" size={72} />
        </View>
      </Layer>
    </>
  );
}

/**
 * The sticker reaches x = 84 while this card starts at 24, so it covers the card's top left
 * corner. The left padding of 58 in the head moves the online dot and team name away from it.
 */
function Conversation() {
  return (
    <Card style={styles.chat}>
      <View style={styles.head}>
        <View style={styles.online} />
        <ArtText oneLine style={styles.team} text="Ekip · Merkez şube" />
      </View>
      <Bubble text="Akşam vardiyası kimde?" time="18:02" />
      <Bubble isMine text="Bende, 17:00’de buradayım" time="18:03" />
      <View style={[styles.bubble, styles.incoming]}>
        <LinearGradient colors={gradients.brand} end={{ x: 1, y: 1 }} style={styles.play}>
          <Mic size={13} color={colors.white} />
        </LinearGradient>
        <View style={styles.waves}>
          {WAVES.map((height, at) => (
            <View key={at} style={[styles.wave, { height, opacity: at < PLAYED_WAVES ? 1 : 0.45 }]} />
          ))}
        </View>
        <ArtText style={styles.time} text="0:12" />
      </View>
    </Card>
  );
}

/**
 * Sides are told apart by alignment, colour and the one corner cut to 4, at the lower left for
 * incoming and the lower right for outgoing messages.
 */
function Bubble({ text, time, isMine = false }: { text: string; time: string; isMine?: boolean }) {
  // Shared by both branches, so the text looks the same on either side.
  const words: ReactNode = <ArtText style={styles.said} text={text} />;
  if (!isMine) {
    return (
      <View style={[styles.bubble, styles.incoming]}>
        {words}
        <ArtText style={styles.time} text={time} />
      </View>
    );
  }
  // Only one's own messages carry the read mark, and the time gets a lighter colour to stay
  // legible on this bubble.
  return (
    <View style={[styles.bubble, styles.outgoing]}>
      {words}
      <ArtText style={[styles.time, styles.timeOnMine]} text={time} />
      <CheckCheck size={12} color="#7dd3fc" />
    </View>
  );
}

/**
 * The numbers belong together: 14 votes split 9 to 5 round to 64 and 36, so the count in the
 * heading and both percentages should change as one.
 */
const Poll = () => (
  <Card style={styles.poll}>
    <View style={styles.kicker}>
      <ChartColumn size={12} color={INTRO_TONES.brand.ink} />
      <ArtText style={styles.kickerText} text="ANKET · 14 OY" />
    </View>
    <ArtText oneLine style={styles.question} text="Toplantı ne zaman?" />
    <PollRow lead label="Salı" pct={64} />
    <PollRow label="Perşembe" pct={36} />
  </Card>
);

/**
 * Negative left margins pull the round icons into the padding: the play button sits 10 - 5 = 5
 * from the bubble's edge. Its height of 24 fits the minimum of 30, so the voice message needs no
 * taller row than a line of text.
 */
const styles = StyleSheet.create({
  chat: { gap: 7 },
  head: { ...layout.row, gap: 6, height: 20, marginBottom: 4, paddingLeft: 58 },
  online: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.online },
  team: { ...type.small, flexShrink: 1, color: colors.text, fontSize: 13, fontWeight: '700' },
  bubble: { ...layout.row, gap: 6, minHeight: 30, paddingHorizontal: 10, borderRadius: radius.md },
  incoming: { alignSelf: 'flex-start', borderBottomLeftRadius: 4, backgroundColor: colors.surface3 },
  outgoing: { alignSelf: 'flex-end', gap: 4, borderBottomRightRadius: 4, backgroundColor: colors.bubbleOut },
  said: { ...type.small, color: colors.text, fontSize: 12, lineHeight: 16 },
  time: { ...type.caption, color: colors.textMuted, fontSize: 9.5, lineHeight: 12 },
  timeOnMine: { color: '#ddd6fe' },
  play: { ...layout.centred, width: 24, height: 24, marginLeft: -5, borderRadius: 12 },
  waves: { ...layout.row, gap: 2 },
  wave: { width: 3, borderRadius: 1.5, backgroundColor: INTRO_TONES.brand.ink },
  call: { ...layout.centred, width: 22, height: 22, marginLeft: -6, borderRadius: 11, backgroundColor: colors.success },
  sticker: { ...layout.centred, width: 84, height: 84, borderRadius: 28, backgroundColor: colors.surface3 },
  poll: { gap: 6 },
  kicker: { ...layout.row, gap: 5 },
  kickerText: { ...type.label, color: INTRO_TONES.brand.ink, fontSize: 9.5, lineHeight: 12 },
  question: { ...type.small, color: colors.text, fontSize: 12, lineHeight: 16, fontWeight: '700' },
});
