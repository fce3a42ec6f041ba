/*
 * Presents the app to owners of cafés and restaurants who are not signed in. The page hands its
 * lights and its bottom button to SignedOutPage as props and everything else as children: a
 * header, a headline, a lead text, a group of feature cards and a note about support. Nearly all
 * of it sits in Rise, with delays that grow down the page. No state is kept here; the one thing
 * read at run time is the font scale, which decides how a card lays out its text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { MessageCircle } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { GrowingBars, MenuScan, VoiceWave } from '../businessArt';
import { Blob, GhostButton, ON, Rise } from '../Onboard';
import { PathHeader, takePath } from '../pathParts';
import { Headline, SignedOutPage } from '../SignedOutPage';

/**
 * The delays climb in steps of 150, from 50 for the header to 800 for the last card, and the note
 * and the button share that 800 so that the page finishes as one. A block put in between needs a
 * delay between those of its neighbours, or it appears out of reading order.
 */
export default function YolIsletme() {
  return (
    <SignedOutPage
      background="#07070c"
      lights={<Lights />}
      actions={
        <Rise delay={800}>
          <GhostButton title="Zaten çalışıyorum, giriş yap" onPress={() => takePath('business', '/giris')} />
        </Rise>
      }
    >
      <View style={styles.body}>
        <Rise delay={50}>
          <PathHeader name="İşletmem için" />
        </Rise>
        <Rise delay={200}>
          <Headline
            first="Kafen, restoranın"
            second="bugün hazır olsun."
            colors={['#c7d2fe', '#c4b5fd', '#f0abfc', '#c7d2fe']}
          />
        </Rise>
        <Rise delay={350}>
          <Text style={styles.lead}>
            Kurulum için teknik ekip gerekmez. Menünü fotoğrafla, masalarını çiz, ilk siparişi al.
          </Text>
        </Rise>
        <View role="group" accessibilityLabel="Neler hazır gelir" style={styles.features}>
          <Feature
            delay={500}
            art={<MenuScan />}
            title="Menünü fotoğraftan kur"
            line="Ürünler ve fiyatlar okunur, sen kontrol edersin."
            first
          />
          <Feature
            delay={650}
            art={<VoiceWave />}
            title="Garson sesle sipariş alır"
            line="Masada söyler, sepete düşer, mutfak ekranına gider."
          />
          <Feature
            delay={800}
            art={<GrowingBars />}
            title="Ne kazandırdığını gör"
            line="Geri gelen müşteri, yakalanan kasa farkı, mutfak hızı. Yalnızca ölçülen rakamlar."
          />
        </View>
        <View style={styles.space} />
        <Rise delay={800} style={styles.notePlace}>
          <View style={styles.note}>
            <MessageCircle size={18} color="#a5b4fc" />
            <Text style={styles.noteText}>
              Takıldığın yerde uygulamadan Mirelo Destek'e yaz; kurulumda yardım ederiz.
            </Text>
          </View>
        </Rise>
      </View>
    </SignedOutPage>
  );
}

/** What the longest word of a title needs. */
const TEXT_WIDTH = 130;

interface FeatureProps {
  delay: number;
  art: ReactNode;
  title: string;
  line: string;
  /**
   * Picks the brighter border and nothing else. It is not worked out from the position, so the
   * flag has to move along when the cards change places.
   */
  first?: boolean;
}

/**
 * The card is a row that may wrap, and the text has a least width that grows with the font scale.
 * A window of 360 points, less 48 of page padding, 32 of card padding and 2 of border, leaves at
 * most 278 inside. At scale 1 the text asks for 130 and fits beside the picture. At scale 2 it
 * asks for 260, which with the gap of 16 leaves 2 for the picture, so the text wraps below it.
 */
function Feature({ delay, art, title, line, first }: FeatureProps) {
  // Large letters stand below the picture.
  const minWidth = TEXT_WIDTH * useWindowDimensions().fontScale;
  return (
    <Rise delay={delay} style={[styles.feature, first && styles.featureFirst]}>
      {art}
      <View style={[layout.fill, { minWidth }]}>
        <Text style={styles.featureTitle}>{title}</Text>
        <Text style={styles.featureLine}>{line}</Text>
      </View>
    </Rise>
  );
}

const Lights = () => (
  <>
    <Blob x={170} y={-110} size={360} color="#6366f1" alpha={0.5} dx={-30} dy={40} scale={1.12} />
    <Blob x={-150} y={420} size={340} color="#7c3aed" alpha={0.26} dx={40} dy={-30} duration={19_000} />
  </>
);

/**
 * With 90 points to spare, the cards as a group get 30, so 10 go to each, and the empty space gets
 * 60. On a short screen nothing is spare and that space shrinks to 0; the note then still keeps
 * its distance through the 20 points of notePlace.
 */
const styles = StyleSheet.create({
  body: { flexGrow: 1, paddingHorizontal: 24, paddingBottom: 12 },
  lead: { marginTop: 10, color: ON.muted, fontSize: 15, lineHeight: 22 },
  // A tall phone gives two thirds of its spare room to the space below.
  features: { flexGrow: 1, marginTop: 26, gap: 14 },
  space: { flexGrow: 2 },
  feature: {
    ...layout.row,
    flexGrow: 1,
    flexWrap: 'wrap',
    alignContent: 'center',
    gap: 16,
    padding: 16,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.08)',
    backgroundColor: 'rgba(18,18,25,0.86)',
  },
  featureFirst: { borderColor: 'rgba(129,140,248,0.6)' },
  featureTitle: { color: ON.text, fontSize: 16.5, fontWeight: '700' },
  featureLine: { marginTop: 4, color: ON.muted, fontSize: 13.5, lineHeight: 19 },
  notePlace: { paddingTop: 20 },
  note: {
    ...layout.row,
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 13,
    borderRadius: 18,
    backgroundColor: 'rgba(99,102,241,0.12)',
  },
  noteText: { flex: 1, color: ON.soft, fontSize: 13.5, lineHeight: 19 },
});
