import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import { type ComponentType, type ReactNode, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { markIntroSeen, setUsageMode, type UsageMode, usageMode } from '@/api/introFlags';
import { GlowBackdrop } from '@/onboarding/core/GlowBackdrop';
import { keyPress } from '@/platform/keyPress';
import {
  ArrowRight,
  Boxes,
  Building2,
  ChartColumn,
  type LucideIcon,
  MessageCircle,
  MessagesSquare,
  Tv,
  User,
  Users,
  Video,
} from '@/ui/icons';
import { MireloLogo } from '@/ui/logo';
import { motion, timing } from '@/ui/motionTokens';
import { useReduceMotion } from '@/ui/reduceMotion';
import { colors, layout, radius, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { BusinessScene, PersonalScene } from './WorldScenes';

/** Keeps the longest words of large headings on one line, on the narrowest phone. */
const LARGEST_HEADING = 1.5;

/** The choice between the app's two worlds, before sign-in. */
export default function Kullanim() {
  const insets = useSafeAreaInsets();
  const reduced = useReduceMotion();
  const [last] = useState(usageMode);
  const left = useRef(false);
  const enter = (delay: number) => (reduced ? undefined : motion.riseIn(delay));

  function goOn(mode: UsageMode, then?: '/kayit') {
    // The second tap of a double tap would open everything once more.
    if (left.current) return;
    left.current = true;
    haptic.select();
    // Without the first flag, the sign-in page would send its visitor to the landing page.
    markIntroSeen();
    setUsageMode(mode);
    router.replace('/giris');
    // Once the sign-in page lies there, so that the way back leads to it.
    if (then) setTimeout(() => router.push(then), 0);
  }

  return (
    <View style={layout.screen}>
      <GlowBackdrop intensity={0.85} />
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.content, { paddingTop: insets.top + 26, paddingBottom: insets.bottom + 28 }]}
      >
        <Animated.View entering={enter(80)} style={styles.greeting}>
          <Text style={styles.welcome}>HOŞ GELDİN</Text>
          <View style={styles.brand}>
            <MireloLogo size={44} />
            <Text accessibilityRole="header" maxFontSizeMultiplier={LARGEST_HEADING} style={styles.wordmark}>
              Mirelo
            </Text>
          </View>
          <Text style={styles.question}>Hangi dünyada devam etmek istiyorsun?</Text>
        </Animated.View>

        <Animated.View entering={enter(190)}>
          <WorldCard
            scene={BusinessScene}
            pill={{ icon: Building2, label: 'İŞLETME' }}
            title="İşletmem"
            accent="Var"
            accentColor="#a78bfa"
            lead="Restoran, kafe ve tüm yiyecek-içecek işletmeleri için ekibin ve günün özeti cebinde."
            points={[
              { icon: MessagesSquare, text: 'Ekip mesajları ve aramalar' },
              { icon: Boxes, text: 'Stok, malzeme talepleri ve çağrılar' },
              { icon: ChartColumn, text: 'Canlı satış ve gün sonu raporları' },
            ]}
            selected={last === 'business'}
            border="rgba(255,255,255,0.16)"
          >
            <PressButton label="Kurumsal Giriş Yap" onPress={() => goOn('business')} />
            <Text style={styles.note}>
              İşletme hesapları web panelinden açılır; çalışanlar yöneticilerinin verdiği e-posta ile girer.
            </Text>
          </WorldCard>
        </Animated.View>

        <Animated.View entering={enter(300)}>
          <WorldCard
            scene={PersonalScene}
            pill={{ icon: User, label: 'BİREYSEL' }}
            title="Ben"
            accent="Bireyselim"
            accentColor="#e879f9"
            lead="Sohbet et, arkadaşlarınla görüntülü konuş, yeni insanlarla tanış. Kendi dünyana giriş yap."
            points={[
              { icon: MessageCircle, text: 'Sohbet ve arkadaşlık' },
              { icon: Video, text: 'Sesli, görüntülü ve grup arama' },
              { icon: Tv, text: 'Arkadaşlarınla Birlikte İzle' },
              { icon: Users, text: 'Topluluk: paylaş, takip et, keşfet' },
            ]}
            selected={last === 'personal'}
            border="rgba(167,139,250,0.55)"
          >
            <PressButton solid label="Sohbete Başla" onPress={() => goOn('personal', '/kayit')} />
            <SignInLine onPress={() => goOn('personal')} />
          </WorldCard>
        </Animated.View>

        <View style={styles.footer}>
          <View style={styles.hairline} />
          <Text style={styles.footerText}>Mirelo ile her şey mümkün.</Text>
          <View style={styles.hairline} />
        </View>
      </ScrollView>
    </View>
  );
}

interface WorldCardProps {
  scene: ComponentType;
  pill: { icon: LucideIcon; label: string };
  title: string;
  /** The title's last word, in a colour of its own. */
  accent: string;
  accentColor: string;
  lead: string;
  points: { icon: LucideIcon; text: string }[];
  /** Chosen the last time. */
  selected: boolean;
  border: string;
  /** What can be done. */
  children: ReactNode;
}

function WorldCard({ scene: Scene, pill, selected, border, children, ...texts }: WorldCardProps) {
  const Sign = pill.icon;
  return (
    <View style={[styles.card, { borderColor: selected ? '#a78bfa' : border }]}>
      <Scene />
      <LinearGradient colors={['rgba(11,10,18,0)', CARD]} style={styles.fade} />
      <View style={styles.body}>
        <View style={styles.pill}>
          <Sign size={13} color={colors.brandText} />
          <Text style={styles.pillLabel}>{pill.label}</Text>
        </View>
        <Text accessibilityRole="header" maxFontSizeMultiplier={LARGEST_HEADING} style={styles.title}>
          {texts.title} <Text style={{ color: texts.accentColor }}>{texts.accent}</Text>
        </Text>
        <Text style={styles.lead}>{texts.lead}</Text>
        <View style={styles.points}>
          {texts.points.map(({ icon: Icon, text }) => (
            <View key={text} style={styles.point}>
              <Icon size={15} color={colors.textMuted} />
              <Text style={styles.pointText}>{text}</Text>
            </View>
          ))}
        </View>
        <View style={styles.actions}>{children}</View>
      </View>
    </View>
  );
}

interface PressButtonProps {
  label: string;
  /** Filled, not outlined. */
  solid?: boolean;
  onPress: () => void;
}

function PressButton({ label, solid = false, onPress }: PressButtonProps) {
  const scale = useSharedValue(1);
  const press = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return (
    <PlainButton
      accessibilityLabel={label}
      onPress={onPress}
      onPressIn={() => scale.set(withTiming(0.97, timing.press))}
      onPressOut={() => scale.set(withTiming(1, timing.press))}
    >
      <Animated.View style={[styles.button, solid ? styles.solid : styles.outlined, press]}>
        {solid && (
          <LinearGradient
            colors={['#7c8cff', '#a855f7', '#d946ef']}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 0 }}
            style={[StyleSheet.absoluteFill, styles.buttonFill]}
          />
        )}
        <Text style={styles.buttonLabel}>{label}</Text>
        <View>
          <ArrowRight size={18} color={colors.white} />
        </View>
      </Animated.View>
    </PlainButton>
  );
}

const SignInLine = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    accessibilityRole="link"
    hitSlop={8}
    onPress={onPress}
    {...keyPress('Enter', onPress)}
    style={styles.signIn}
  >
    <Text style={styles.signInText}>
      Hesabın var mı? <Text style={styles.signInLink}>Giriş yap</Text>
    </Text>
  </Pressable>
);

const CARD = '#0b0a12';
/** Greatest width of the content, for tablets and browsers. */
const CONTENT_MAX = 480;

const styles = StyleSheet.create({
  content: {
    flexGrow: 1,
    width: '100%',
    maxWidth: CONTENT_MAX,
    alignSelf: 'center',
    paddingHorizontal: 18,
    gap: 18,
  },

  greeting: { alignItems: 'center', marginBottom: 8 },
  welcome: { ...type.label, letterSpacing: 5, marginRight: -5, textAlign: 'center', color: colors.brandText },
  brand: { ...layout.row, gap: 12, marginTop: 10 },
  wordmark: { ...type.display, fontSize: 44, lineHeight: 52, letterSpacing: -1.2, fontWeight: '900' },
  question: { ...type.body, marginTop: 8, textAlign: 'center', color: colors.textMuted },

  card: { borderWidth: 1, borderRadius: radius.xl, overflow: 'hidden', backgroundColor: CARD },
  fade: { position: 'absolute', left: 0, right: 0, top: 120, height: 72, pointerEvents: 'none' },
  body: { paddingHorizontal: 18, paddingBottom: 20 },
  pill: {
    ...layout.row,
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.12)',
    borderRadius: radius.pill,
    backgroundColor: 'rgba(8,8,10,0.7)',
  },
  pillLabel: { ...type.label, fontSize: 11, letterSpacing: 1, color: colors.brandText },
  title: { ...type.display, marginTop: 12 },
  lead: { ...type.body, marginTop: 6, color: colors.textMuted },
  points: { marginTop: 14, gap: 9 },
  point: { ...layout.row, gap: 10 },
  pointText: { ...type.small, flex: 1, color: colors.text },
  actions: { marginTop: 20, gap: 12 },

  button: {
    ...layout.row,
    minHeight: 52,
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 18,
    paddingVertical: 8,
    borderRadius: 26,
  },
  solid: { boxShadow: '0 8px 24px rgba(168,85,247,0.42)' },
  buttonFill: { borderRadius: 26 },
  outlined: { borderWidth: 1, borderColor: 'rgba(255,255,255,0.22)', backgroundColor: 'rgba(8,8,10,0.55)' },
  buttonLabel: { ...type.bodyStrong, flexShrink: 1, fontWeight: '700', textAlign: 'center', color: colors.white },
  note: { ...type.caption, textAlign: 'center' },
  signIn: { alignSelf: 'center', paddingVertical: 4 },
  signInText: { ...type.small, textAlign: 'center' },
  signInLink: { fontWeight: '700', color: colors.text, textDecorationLine: 'underline' },

  footer: { ...layout.row, justifyContent: 'center', gap: 12, marginTop: 8 },
  hairline: { width: 40, height: StyleSheet.hairlineWidth, backgroundColor: colors.borderStrong },
  footerText: { ...type.small, flexShrink: 1, textAlign: 'center', color: colors.textSubtle },
});
