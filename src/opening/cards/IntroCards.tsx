/*
 * Shows the intro as a row of full-width pages with a skip button above and the page dots and
 * buttons below. The scroll handler turns the pager's offset into x, counted in pages, and
 * pictures, texts and dots draw themselves from it without a render. When the rounded x changes,
 * the number comes back to React as page, which picks the main button's title and action. The
 * measured room above the texts gives one scale shared by the pictures, which are not drawn until
 * it is known. Skipping, finishing and signing up all go through leave, which stores its marks
 * before it navigates.
 */
import { router } from 'expo-router';
import { useLayoutEffect, useRef, useState } from 'react';
import {
  type LayoutRectangle,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import Animated, {
  FadeIn,
  useAnimatedReaction,
  useAnimatedScrollHandler,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { markIntroSeen, setUsageMode, type UsageMode, usageMode } from '@/api/introFlags';
import { GlowBackdrop } from '@/onboarding/core/GlowBackdrop';
import { useServerConfig } from '@/onboarding/core/serverFacts';
import { useCycle } from '@/onboarding/core/useCycle';
import { MireloLogo } from '@/ui/logo';
import { useReduceMotion } from '@/ui/reduceMotion';
import { TapShield } from '@/ui/TapShield';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { Button, haptic, PlainButton } from '@/ui/uiKit';
import { withNextFrame } from '../nextFrame';
import { ChatArt } from './ChatArt';
import { Dot, PageText } from './moving';
import { OpsArt } from './OpsArt';
import { SafetyArt } from './SafetyArt';

const FADE_MS = 360;
/**
 * The floating is a sine over one whole turn of this loop, so its end joins its start without a
 * jump.
 */
const LOOP_MS = 5200;

/** Side of the square in which the pictures are drawn, and how far they are scaled with the room there is. */
const ART = 320;
/**
 * At this scale a picture is 0.6 * 320 = 192 high, while the room for it may shrink to 192 - 20 =
 * 172. It is centred there, so it then reaches 10 beyond the room above and below.
 */
const SMALLEST = 0.6;
const LARGEST = 1.15;
/**
 * Kept free on both sides, so it counts twice in artScale.
 */
const ART_MARGIN = 16;
/** How far a picture may reach into the space around it where a small phone has no more room. */
const ART_OVERLAP = 20;

/**
 * The order here is the order of the pages, and a card's place is the index its pieces compare
 * with x. Titles serve as React keys and so must differ. Art has to accept the props of OnPage.
 */
const INTRO_CARDS = [
  {
    title: 'Ekibinle anında konuş',
    text: 'Mesajlaş, sesli ve görüntülü ara, anket aç, önemli notları sabitle. Bütün ekip tek yerde.',
    Art: ChatArt,
  },
  {
    title: 'İşinin nabzı cebinde',
    text: 'Stok durumunu, malzeme taleplerini ve gün sonu raporlarını anında gör; sohbette canlı kart olarak paylaş.',
    Art: OpsArt,
  },
  {
    title: 'Haberin olsun, güvende kal',
    text: 'Önemli gelişmeler bildirim olarak gelsin. İki adımlı doğrulama, cihaz ve oturum yönetimiyle hesabın güvende.',
    Art: SafetyArt,
  },
];
const LAST = INTRO_CARDS.length - 1;

/** Also when the server cannot be asked. Null until it has been. */
function useSignupOffered(): boolean | null {
  // Three answers: true offers signing up, false removes the button, and null keeps its place
  // empty. With data at hand a missing features or signup counts as false, and the data wins over
  // an error.
  const { data, isError } = useServerConfig();
  if (data) return data.features?.signup === true;
  // A failed request gives true, as false || null is what yields null while the answer is pending.
  return isError || null;
}

function openNext(): void {
  // Whoever has no usage mode yet is sent to choose one first. Replacing the route keeps the cards
  // out of the way back.
  router.replace(usageMode() ? '/giris' : '/kullanim');
}

/**
 * Goes past /kullanim without a check, since leave has stored 'personal' before this runs.
 */
function openSignUp(): void {
  router.replace('/giris');
  // A moment later, so that the way back leads to signing in.
  setTimeout(() => router.push('/kayit'));
}

export function IntroCards({ fadeIn }: { fadeIn: boolean }) {
  const insets = useSafeAreaInsets();
  const { width: W } = useWindowDimensions();
  const reduced = useReduceMotion();
  const canSignUp = useSignupOffered();
  const pager = useRef<ScrollViewInstance>(null);
  // React's copy of the page in view. It is set from x by turnTo and not by the buttons, so swipes
  // and button presses take the same path.
  const [page, setPage] = useState(0);
  // One entry for each card, 0 until its room is measured. artScale gives at least 0.6, so 0
  // cannot be mistaken for a measured scale, and the minimum of all stays 0 until the last one is
  // in.
  const [scales, setScales] = useState(INTRO_CARDS.map(() => 0));
  // Stops the loop and the backdrop's drift, and turns away further calls of leave once it has
  // been rendered.
  const [leaving, setLeaving] = useState(false);

  const x = useSharedValue(0);
  const t = useCycle(LOOP_MS, { running: !leaving, rest: null });
  const follow = useAnimatedScrollHandler(({ contentOffset, contentSize, layoutMeasurement }) => {
    // Taken from the content as it is laid out now, not from W, which may already be the new
    // width. Three pages of 390 make 1170, so an offset of 585 gives x = 1.5. After a turn to 844
    // wide with the old content, 844 is not below 391 and the event is ignored; the 1 leaves room
    // for rounding.
    const pageW = contentSize.width / INTRO_CARDS.length;
    // When the window gets wider, the pages follow a moment later. Until then they don't tell which one is in view.
    if (layoutMeasurement.width < pageW + 1) x.set(contentOffset.x / pageW);
  });
  // Sets state and so must run on the React Native thread; the reaction below, which runs on the
  // UI thread, gets here through scheduleOnRN.
  const turnTo = (next: number) => {
    setPage(next);
    haptic.select();
  };
  useAnimatedReaction(
    () => Math.round(x.get()),
    (now, before) => {
      // The page changes halfway: x = 1.4 still counts as 1, x = 1.5 as 2. On the first run before
      // is null, so opening the cards causes no haptic.
      if (before !== null && now !== before) scheduleOnRN(turnTo, now);
    },
  );

  // One for all pictures: what fits above the longest text.
  const scale = Math.min(...scales);
  // Replaces its own entry in the latest list, so layouts reported together don't undo each other.
  // With 0.8, 0.75 and 0.9 measured, all pictures are drawn at 0.75.
  const measure = (index: number, room: LayoutRectangle) =>
    setScales((known) => known.map((one, at) => (at === index ? artScale(room) : one)));

  const scrollTo = (index: number, animated: boolean) => pager.current?.scrollTo({ x: index * W, animated });
  /** The page that was in view when the window got another width, until it is again. */
  const kept = useRef<number>(null);
  // Runs in the commit that brings the new width, while page still holds the old place. Page is
  // left out of the list on purpose: a mere page turn must not arm keepPage.
  useLayoutEffect(() => {
    kept.current = page;
  }, [W]);
  // Waits for the content's new size, because the offset is reckoned in the new W: page 2 moves
  // from 780 to 1688 when the width goes from 390 to 844. Clearing kept afterwards stops a later
  // change of size from pulling the reader back.
  const keepPage = () => {
    if (kept.current !== null) scrollTo(kept.current, false);
    kept.current = null;
  };
  /** The sign-in page sends back whoever has not seen the intro, so that is written first. */
  const leave = (open: () => void, mode?: UsageMode) => {
    // The mode has to be stored before open runs, since openNext reads it to choose its route.
    if (leaving) return;
    markIntroSeen();
    if (mode) setUsageMode(mode);
    setLeaving(true);
    withNextFrame(open);
  };

  return (
    <Animated.View entering={fadeIn ? FadeIn.duration(FADE_MS) : undefined} style={styles.screen}>
      <GlowBackdrop intensity={0.85} drift={!leaving} />
      <View style={[styles.bar, { marginTop: insets.top + 6 }]}>
        <MireloLogo size={28} />
        <Text style={styles.product}>Mirelo</Text>
        <PlainButton
          accessibilityLabel="Tanıtımı atla"
          hitSlop={8}
          onPress={() => {
            haptic.light();
            leave(openNext);
          }}
          style={styles.skip}
          lit={alpha(colors.white, 0.08)}
        >
          <Text style={styles.skipTitle}>Atla</Text>
        </PlainButton>
      </View>

      <ScrollView
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.fill}
      >
        <Animated.ScrollView
          ref={pager}
          horizontal
          pagingEnabled
          bounces={false}
          overScrollMode="never"
          showsHorizontalScrollIndicator={false}
          // A browser's arrow keys turn the pages.
          tabIndex={0}
          scrollEventThrottle={16}
          onScroll={follow}
          onContentSizeChange={keepPage}
        >
          {INTRO_CARDS.map(({ title, text, Art }, index) => {
            // Shared by the card's picture and text. Both subtract index from x to learn how far
            // their page is from view: 0 in place, 1 or -1 a whole page away.
            const on = { x, t, W, reduced, index };
            return (
              <View key={title} style={[styles.page, { width: W }]}>
                <View aria-hidden onLayout={({ nativeEvent }) => measure(index, nativeEvent.layout)} style={styles.art}>
                  {scale > 0 && (
                    <View style={[styles.box, { transform: [{ scale }] }]}>
                      <Art {...on} />
                    </View>
                  )}
                </View>
                <PageText {...on} title={title} text={text} />
              </View>
            );
          })}
        </Animated.ScrollView>
      </ScrollView>

      <View style={[styles.controls, { paddingBottom: insets.bottom + 16 }]}>
        <View accessible role="img" aria-label={`Sayfa ${page + 1} / ${INTRO_CARDS.length}`} style={styles.dots}>
          {INTRO_CARDS.map(({ title }, index) => (
            <Dot key={title} x={x} index={index} />
          ))}
        </View>
        <View>
          <Button
            variant="brand"
            title={page === LAST ? 'Başla' : 'İleri'}
            onPress={() => (page === LAST ? leave(openNext) : scrollTo(page + 1, !reduced))}
          />
          {page === LAST && <TapShield />}
        </View>
        {canSignUp !== false && (
          // Its place is kept while the server is asked. Else it would appear beneath a finger that turns the page.
          <View aria-hidden={!canSignUp} style={!canSignUp && styles.awaited}>
            <Button
              variant="ghost"
              size="md"
              title="Hesap oluştur"
              disabled={!canSignUp}
              onPress={() => leave(openSignUp, 'personal')}
            />
          </View>
        )}
      </View>
      {/* The film's button stood where "Atla" is. */}
      <TapShield />
    </Animated.View>
  );
}

/**
 * The tighter of width and height decides, within the limits. A room of 390 by 300 allows (390 -
 * 32) / 320 = 1.12 across and 300 / 320 = 0.94 down, so the picture gets 0.94. Room too small,
 * even of zero height, gives 0.6.
 */
const artScale = ({ width, height }: LayoutRectangle): number =>
  Math.max(SMALLEST, Math.min(LARGEST, (width - 2 * ART_MARGIN) / ART, height / ART));

/**
 * The box starts at the centre of its room and its margin of -160 pulls it back by half its side,
 * so it stays centred at whatever scale. Being absolute, it cannot enlarge the room that is being
 * measured.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg, overflow: 'hidden' },
  bar: { ...layout.row, gap: 10, minHeight: 56, paddingHorizontal: 20 },
  product: { ...type.heading, flex: 1, fontSize: 18, fontWeight: '800' },
  skip: { minHeight: 36, justifyContent: 'center', marginRight: -8, paddingHorizontal: 12, borderRadius: radius.md },
  skipTitle: { ...type.bodyStrong, color: colors.textMuted },
  fill: { flexGrow: 1 },
  page: { flexGrow: 1, gap: 16, paddingTop: 10, paddingBottom: 6 },
  art: { flexGrow: 1, minHeight: SMALLEST * ART - ART_OVERLAP },
  box: { position: 'absolute', left: '50%', top: '50%', width: ART, height: ART, margin: -ART / 2 },
  controls: { width: '100%', maxWidth: 480, alignSelf: 'center', gap: 6, paddingTop: 14, paddingHorizontal: 24 },
  awaited: { opacity: 0 },
  dots: { flexDirection: 'row', alignSelf: 'center', gap: 6, marginBottom: 14 },
});
