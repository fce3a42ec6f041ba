/*
 * Draws the signed-out landing page, from which a visitor chooses the personal path, the business
 * path or sign-in. An invitation can also be opened here: its code comes from the clipboard or,
 * failing that, from a sheet, and is kept in the invite store while the visitor goes on to the
 * personal path. A flag outside the component remembers that the welcome sound was scheduled, so
 * it survives remounts. The legal line at the bottom builds its addresses from the session's
 * server and that server's config.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { markIntroSeen } from '@/api/introFlags';
import { legalAddress } from '@/api/legalAddress';
import { useSession } from '@/api/sessionStore';
import { readText } from '@/platform/clipboard';
import { parseInvite, setPendingInvite } from '@/services/inviteStore';
import { openWebPage } from '@/services/openWebPage';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';
import { Store, User } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { useServerConfig } from '../core/serverFacts';
import { InviteSheet } from '../InviteSheet';
import { RingCard, SampleCards, WayCard } from '../landingCards';
import { Blob, MMark, ON, Rise, Star, TextLink } from '../Onboard';
import { Headline, SignedOutPage } from '../SignedOutPage';

const WELCOME_AFTER_MS = 450;

/** The app greets once, however often this page comes back. */
let welcomed = false;

/**
 * The flag is set when the timer starts, not when the sound plays. Leaving the page within 450 ms
 * clears the timer, and coming back later does not start another one, because the flag outlives
 * the component.
 */
function useWelcomeSound(): void {
  useEffect(() => {
    if (welcomed) return;
    welcomed = true;
    const timer = setTimeout(() => playChatSound('welcome'), WELCOME_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
}

/**
 * The union lists the routes this page may lead to, so a mistyped path fails type checking. A push
 * leaves this page in the stack, and going back returns to it.
 */
function goTo(path: '/giris' | '/yol-bireysel' | '/yol-isletme'): void {
  playChatSound('tap');
  router.push(path);
}

function signIn(): void {
  // Else the sign-in page would send its visitor back here.
  markIntroSeen();
  goTo('/giris');
}

export default function Karsilama() {
  useWelcomeSound();
  const [asking, setAsking] = useState(false);

  // Both ways of getting a code end here, the clipboard and the sheet. The code is stored before
  // navigating because the route does not carry it. Hiding the sheet changes nothing when the code
  // came from the clipboard, as it was not open then.
  const keepInvite = (code: string) => {
    setPendingInvite(code);
    setAsking(false);
    toast.success('Davet hazır', 'Giriş yapınca ya da hesabını açınca topluluk açılacak.');
    goTo('/yol-bireysel');
  };
  // Tries the clipboard first, so someone who has just copied an invitation gets through with one
  // tap. The sheet opens only when parseInvite finds no code in the copied text, and it then hands
  // its code to the same keepInvite.
  const openInvite = async () => {
    const code = parseInvite(await readText());
    if (code) keepInvite(code);
    else setAsking(true);
  };

  return (
    <SignedOutPage
      lights={<Lights />}
      over={<InviteSheet visible={asking} onClose={() => setAsking(false)} onInvite={keepInvite} />}
    >
      <Rise delay={100} style={styles.header}>
        <MMark />
        <Text style={styles.product}>Mirelo</Text>
        <PlainButton hitSlop={6} onPress={signIn} style={styles.signIn} fade={0.8}>
          <Text style={styles.signInTitle}>Giriş yap</Text>
        </PlainButton>
      </Rise>
      <SampleCards />
      <View style={styles.body}>
        <Rise delay={250}>
          <Headline
            size={38}
            first="Konuş, buluş,"
            second="işini yönet."
            colors={['#c4b5fd', '#f0abfc', '#a5b4fc', '#c4b5fd']}
          />
        </Rise>
        <Rise delay={400}>
          <Text style={styles.subline}>
            Arkadaşlarınla yazış, kendi topluluğunu kur ya da işletmeni tek uygulamadan yönet.
          </Text>
          <Text style={styles.how}>Mirelo'yu nasıl kullanacaksın?</Text>
        </Rise>
        <Rise delay={550}>
          <RingCard
            icon={User}
            title="Kendim için"
            line="Mesajlar, topluluklar, birlikte izle · ücretsiz"
            onPress={() => goTo('/yol-bireysel')}
          />
        </Rise>
        <Rise delay={700} style={styles.business}>
          <WayCard
            icon={Store}
            title="İşletmem için"
            line="Kasa, masa, mutfak, menü · menünü fotoğraftan kur"
            onPress={() => goTo('/yol-isletme')}
          />
        </Rise>
        <Rise delay={700} style={styles.footer}>
          <View style={styles.words}>
            <Text style={styles.invite}>Davet bağlantın mı var? </Text>
            <TextLink
              title="Bağlantıyı aç"
              hitSlop={10}
              onPress={openInvite}
              style={[styles.invite, styles.inviteLink]}
            />
          </View>
          <LegalLine />
        </Rise>
      </View>
    </SignedOutPage>
  );
}

/**
 * Config data is undefined until it has loaded, hence the optional chaining; legalAddress then
 * gets just the kind of page and the server. The sentence is split into pieces that may wrap on
 * narrow screens. "Gizlilik" and its suffix share a row of their own, since a line break between
 * them would tear the word from its ending.
 */
function LegalLine() {
  const server = useSession((session) => session.server);
  const legal = useServerConfig().data?.legal;
  return (
    <View style={styles.words}>
      <Text style={styles.fine}>Devam ederek </Text>
      <TextLink
        title="Kullanım Koşulları"
        hitSlop={8}
        onPress={() => void openWebPage(legalAddress('terms', server, legal?.terms))}
        style={[styles.fine, styles.fineLink]}
      />
      <Text style={styles.fine}> ve </Text>
      <View style={styles.together}>
        <TextLink
          title="Gizlilik"
          hitSlop={8}
          onPress={() => void openWebPage(legalAddress('privacy', server, legal?.privacy))}
          style={[styles.fine, styles.fineLink]}
        />
        <Text style={styles.fine}>'i kabul edersin.</Text>
      </View>
    </View>
  );
}

/**
 * The blobs get different durations and the stars different delays, so the background does not
 * move in step. Durations run from 14,000 to 18,000, and the given star delays are 500, 1000 and
 * 2000.
 */
const Lights = () => (
  <>
    <Blob x={150} y={-90} size={360} color="#7c3aed" alpha={0.55} dx={-40} dy={30} scale={1.15} duration={14_000} />
    <Blob x={-140} y={300} size={340} color="#ec4899" alpha={0.28} dx={50} dy={-20} scale={0.9} duration={18_000} />
    <Blob x={200} y={420} size={300} color="#6366f1" alpha={0.3} dx={-30} dy={-40} duration={16_000} />
    <Star x={60} y={90} />
    <Star x={320} y={210} delay={1000} />
    <Star x={260} y={40} size={1.5} delay={2000} />
    <Star x={30} y={250} size={1.5} delay={500} />
  </>
);

/**
 * The body grows to fill the page, and the footer's automatic top margin takes up the height left
 * over, which pushes it to the bottom. When the content is taller than the screen that margin
 * shrinks to zero, and the footer's top padding of 22 still keeps it apart from the cards.
 */
const styles = StyleSheet.create({
  header: { ...layout.row, flexWrap: 'wrap', gap: 10, paddingHorizontal: 24, paddingTop: 16 },
  product: { flexGrow: 1, color: ON.text, fontSize: 19, fontWeight: '700', letterSpacing: -0.3 },
  signIn: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 15,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.18)',
    backgroundColor: 'rgba(255,255,255,0.05)',
  },
  signInTitle: { color: ON.text, fontSize: 13.5, fontWeight: '600' },
  body: { flexGrow: 1, paddingHorizontal: 24, paddingTop: 18, paddingBottom: 18 },
  subline: { marginTop: 12, color: ON.muted, fontSize: 16, lineHeight: 24 },
  how: { marginTop: 28, marginBottom: 14, color: ON.text, fontSize: 15, fontWeight: '600' },
  business: { marginTop: 14 },
  footer: { marginTop: 'auto', paddingTop: 22, gap: 12 },
  words: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  together: { flexDirection: 'row' },
  invite: { color: ON.muted, fontSize: 14, lineHeight: 20 },
  inviteLink: { color: ON.link, fontWeight: '700' },
  fine: { color: ON.faint, fontSize: 11.5, lineHeight: 16 },
  fineLink: { color: ON.soft },
});
