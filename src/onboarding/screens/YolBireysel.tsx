/*
 * Presents the personal side of the app to a signed-out visitor: a headline, a group of features,
 * a privacy note and two buttons in the page's actions slot. Both buttons go through takePath with
 * "personal" and differ only in their target, sign-up or sign-in. The page keeps no state of its
 * own; its one computed value is the tile width, which follows the system font size. Rising delays
 * from 50 to 650 bring the blocks in from top to bottom.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Lock, MessageCircle, MonitorPlay, UsersRound } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { Blob, GhostButton, LiveDot, ON, Rise } from '../Onboard';
import { PathHeader, takePath } from '../pathParts';
import { Orbit, Progress, SampleChat } from '../personalArt';
import { Headline, SignedOutPage } from '../SignedOutPage';

/**
 * The features and the empty view at the end of the body both grow, so they share the spare height
 * equally. With 100 left over, 50 goes to the features, where the messaging box takes it, and 50
 * stays free below the note. Without that last view the features would take all of it.
 */
export default function YolBireysel() {
  return (
    <SignedOutPage
      lights={<Lights />}
      actions={
        <Rise delay={650} style={styles.actions}>
          <Pressable
            accessibilityRole="button"
            onPress={() => takePath('personal', '/kayit')}
            style={({ pressed }) => [styles.signUp, pressed && styles.pressed]}
          >
            <Text style={styles.signUpTitle}>Hesap aç</Text>
          </Pressable>
          <GhostButton title="Hesabım var, giriş yap" onPress={() => takePath('personal', '/giris')} />
        </Rise>
      }
    >
      <View style={styles.body}>
        <Rise delay={50}>
          <PathHeader name="Kendim için" right={<Text style={styles.free}>Ücretsiz</Text>} />
        </Rise>
        <Rise delay={200}>
          <Headline
            first="Arkadaşların ve"
            second="toplulukların, tek yerde."
            colors={['#f0abfc', '#c4b5fd', '#a5b4fc', '#f0abfc']}
          />
        </Rise>
        <Rise delay={350}>
          <Text style={styles.lead}>Mesajlaş, kendi topluluğunu kur, aynı anda aynı şeyi izle.</Text>
        </Rise>
        <Features />
        <Rise delay={650} style={styles.note}>
          <Lock size={16} color={ON.green} />
          <Text style={styles.noteText}>Seni yalnızca @kullanıcı adınla bulurlar; numaran ve e-postan görünmez.</Text>
        </Rise>
        <View style={styles.space} />
      </View>
    </SignedOutPage>
  );
}

/** What the longest word of a tile needs, with its padding. */
const TILE_WIDTH = 126;

/**
 * In each tile the gradient comes first and fills it absolutely, so the icon and texts are drawn
 * over it. The tile's hidden overflow cuts the gradient to the rounded corners.
 */
function Features() {
  // Scaling the minimum width with the font lets the tiles wrap before their words break. In a row
  // 312 wide, scale 1 needs 126 + 12 + 126 = 264 and both fit side by side. At scale 1.5 each
  // needs 189, together 390, so the second tile moves to its own row and both stretch to the full
  // width. The hook renders again when the font scale changes.
  const tile = [styles.tile, { minWidth: TILE_WIDTH * useWindowDimensions().fontScale }];
  return (
    <View role="group" accessibilityLabel="Neler var" style={styles.features}>
      <Rise delay={350} style={styles.messaging}>
        <View style={styles.boxHead}>
          <MessageCircle size={18} color={ON.link} />
          <Text style={styles.boxTitle}>Mesaj ve arama</Text>
        </View>
        <SampleChat />
        <Text style={styles.footnote}>Sesli ve görüntülü arama, grup araması da var.</Text>
      </Rise>
      <View style={styles.tiles}>
        <Rise delay={500} style={tile}>
          <LinearGradient colors={['#6d28d9', '#3b1a78']} end={{ x: 1, y: 1 }} style={StyleSheet.absoluteFill} />
          <Orbit />
          <View>
            <UsersRound size={22} color="#f5d0fe" />
          </View>
          <View style={styles.tileTexts}>
            <Text style={styles.tileTitle}>Topluluğunu kur</Text>
            <Text style={styles.tileLine}>Odalar, roller, buluşmalar</Text>
          </View>
        </Rise>
        <Rise delay={500} style={tile}>
          <LinearGradient colors={['#3730a3', '#1e1b4b']} end={{ x: 1, y: 1 }} style={StyleSheet.absoluteFill} />
          <View style={styles.tileHead}>
            <MonitorPlay size={22} color="#c7d2fe" />
            <LiveDot color="#f472b6" size={8} />
          </View>
          <View style={styles.tileTexts}>
            <Text style={styles.tileTitle}>Birlikte izle</Text>
            <Text style={styles.tileLine}>Herkes aynı saniyede</Text>
            <View style={styles.progress}>
              <Progress />
            </View>
          </View>
        </Rise>
      </View>
    </View>
  );
}

/**
 * The first blob is given no duration and runs at the default of Blob; the second sets 18,000.
 */
const Lights = () => (
  <>
    <Blob x={-100} y={-100} size={360} color="#8b5cf6" alpha={0.5} dx={40} dy={30} scale={1.12} />
    <Blob x={190} y={300} size={320} color="#ec4899" alpha={0.26} dx={-40} dy={-30} duration={18_000} />
  </>
);

/**
 * The "free" label is a Text with its own background, and its hidden overflow makes that
 * background follow the rounded corners. The note's text takes the width left beside the lock, so
 * a long sentence wraps there instead of running off the screen. The pressed style shrinks the
 * button by a transform, which leaves the layout around it unmoved.
 */
const styles = StyleSheet.create({
  body: { flexGrow: 1, paddingHorizontal: 24, paddingBottom: 12 },
  free: {
    paddingHorizontal: 11,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: 'rgba(16,185,129,0.16)',
    color: ON.green,
    fontSize: 12,
    fontWeight: '600',
  },
  lead: { marginTop: 10, paddingRight: 40, color: ON.muted, fontSize: 15, lineHeight: 22 },
  features: { flexGrow: 1, marginTop: 20, gap: 12 },
  space: { flexGrow: 1 },
  messaging: {
    flexGrow: 1,
    gap: 12,
    padding: 16,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.09)',
    backgroundColor: 'rgba(19,18,26,0.86)',
  },
  boxHead: { ...layout.row, gap: 8 },
  boxTitle: { flexShrink: 1, color: ON.text, fontSize: 15, fontWeight: '700' },
  footnote: { color: ON.muted, fontSize: 12.5, lineHeight: 17 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  tile: {
    flex: 1,
    minHeight: 128,
    justifyContent: 'space-between',
    padding: 14,
    borderRadius: 22,
    overflow: 'hidden',
  },
  tileHead: { ...layout.row, justifyContent: 'space-between' },
  tileTexts: { marginTop: 16 },
  tileTitle: { color: '#ffffff', fontSize: 15, fontWeight: '700' },
  tileLine: { marginTop: 2, color: 'rgba(255,255,255,0.74)', fontSize: 12, lineHeight: 16 },
  progress: { marginTop: 10 },
  note: { ...layout.row, gap: 10, marginTop: 18 },
  noteText: { flex: 1, paddingRight: 28, color: ON.soft, fontSize: 13, lineHeight: 18 },
  actions: { gap: 4 },
  signUp: { ...layout.centred, minHeight: 54, borderRadius: 16, backgroundColor: ON.text },
  pressed: { transform: [{ scale: 0.98 }] },
  signUpTitle: { color: '#18181b', fontSize: 16, fontWeight: '700' },
});
