import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Check, ChevronRight, type LucideIcon } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { thereAndBack, useCycle } from './core/useCycle';
import { Float, LiveDot, ON, Pop, TypingDots } from './Onboard';

/** Three example cards: a chat, a community, a kitchen. They are pictures, so their letters do not grow. */
export function SampleCards() {
  return (
    <View role="group" accessibilityLabel="Mirelo'dan görüntüler" style={styles.stage}>
      <Float amp={-8} rotA={-3} rotB={-2} duration={6000} style={[styles.card, styles.chat]}>
        <Text allowFontScaling={false} style={styles.sender}>
          Selin
        </Text>
        <Text allowFontScaling={false} style={styles.question}>
          Akşam 8'de Yakamoz Kahve'de miyiz?
        </Text>
        <View accessible role="img" aria-label="Emre yazıyor" style={styles.typing}>
          <TypingDots />
        </View>
      </Float>
      <Float amp={7} rotA={3} rotB={4} duration={7000} style={[styles.card, styles.community]}>
        <LinearGradient
          colors={['#7c3aed', '#5b21b6']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={styles.communityFill}
        />
        <View style={styles.spread}>
          <Text allowFontScaling={false} style={styles.communityKind}>
            Topluluk
          </Text>
          <View style={styles.here}>
            <LiveDot />
            <Text allowFontScaling={false} style={styles.hereText}>
              12 burada
            </Text>
          </View>
        </View>
        <Text allowFontScaling={false} style={styles.communityName}>
          Kitap kulübü
        </Text>
      </Float>
      <Float amp={-6} rotA={-1.5} rotB={-0.5} duration={5500} style={[styles.card, styles.order]}>
        <Pop>
          <View style={styles.check}>
            <Check size={18} color={ON.green} strokeWidth={3} />
          </View>
        </Pop>
        <View style={layout.fill}>
          <Text allowFontScaling={false} style={styles.orderTitle}>
            Sipariş hazır · B1
          </Text>
          <Text allowFontScaling={false} style={styles.orderLine}>
            Mutfak ekranından az önce
          </Text>
        </View>
      </Float>
    </View>
  );
}

interface WayCardProps {
  icon: LucideIcon;
  title: string;
  line: string;
  onPress: () => void;
}

/** A `WayCard` with a pulsing ring. */
export function RingCard(props: WayCardProps) {
  const cycle = useCycle(3000);
  const pulse = useAnimatedStyle(() => ({ opacity: thereAndBack(cycle.get()) }));
  return (
    <WayCard {...props} look="ring">
      <Animated.View style={[styles.ring, pulse]} />
    </WayCard>
  );
}

export function WayCard({
  icon: Icon,
  title,
  line,
  onPress,
  look = 'plain',
  children,
}: WayCardProps & { look?: 'ring' | 'plain'; children?: ReactNode }) {
  const ringed = look === 'ring';
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.way, pressed && styles.pressed]}
    >
      <View style={[styles.frame, ringed ? styles.frameRinged : styles.framePlain]} />
      {children}
      <View style={[styles.wayIcon, ringed ? styles.wayIconRinged : styles.wayIconPlain]}>
        <Icon size={22} color={ringed ? '#ffffff' : '#a5b4fc'} />
      </View>
      <View style={layout.fill}>
        <Text style={styles.wayTitle}>{title}</Text>
        <Text style={styles.wayLine}>{line}</Text>
      </View>
      <View>
        <ChevronRight size={20} color={ringed ? ON.link : ON.faint} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  stage: { height: 232 },
  card: { position: 'absolute', borderWidth: 1, boxShadow: '0 14px 34px rgba(0,0,0,0.45)' },
  spread: { ...layout.row, justifyContent: 'space-between' },

  chat: {
    left: 22,
    top: 22,
    width: 200,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: 18,
    borderBottomLeftRadius: 5,
    borderColor: 'rgba(255,255,255,0.1)',
    backgroundColor: '#1d1b26',
  },
  sender: { color: '#f9a8d4', fontSize: 11.5, fontWeight: '600' },
  question: { marginTop: 2, color: ON.text, fontSize: 14, lineHeight: 19 },
  typing: { alignSelf: 'flex-start', marginTop: 7, paddingVertical: 2 },

  community: {
    right: 20,
    top: 68,
    width: 186,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: 18,
    borderColor: 'rgba(255,255,255,0.18)',
  },
  communityFill: { ...StyleSheet.absoluteFill, borderRadius: 17 },
  communityKind: { color: 'rgba(255,255,255,0.78)', fontSize: 11.5, fontWeight: '500' },
  communityName: { marginTop: 5, color: '#ffffff', fontSize: 16, fontWeight: '700' },
  here: { ...layout.row, gap: 6 },
  hereText: { color: '#ffffff', fontSize: 11.5, fontWeight: '500' },

  order: {
    ...layout.row,
    left: 36,
    top: 134,
    width: 216,
    gap: 11,
    padding: 12,
    borderRadius: 18,
    borderColor: 'rgba(255,255,255,0.1)',
    backgroundColor: '#14141a',
  },
  check: { ...layout.centred, width: 36, height: 36, borderRadius: 11, backgroundColor: 'rgba(16,185,129,0.18)' },
  orderTitle: { color: ON.text, fontSize: 14, fontWeight: '600' },
  orderLine: { marginTop: 2, color: ON.muted, fontSize: 11.5 },

  way: { ...layout.row, gap: 14, minHeight: 84, paddingHorizontal: 16, paddingVertical: 16 },
  frame: { ...StyleSheet.absoluteFill, borderRadius: 22 },
  frameRinged: { borderWidth: 1.5, borderColor: '#8b5cf6', backgroundColor: '#1a1230' },
  framePlain: { borderWidth: 1, borderColor: 'rgba(255,255,255,0.1)', backgroundColor: '#121217' },
  pressed: { transform: [{ scale: 0.985 }] },
  ring: {
    ...StyleSheet.absoluteFill,
    borderRadius: 22,
    borderWidth: 1.5,
    borderColor: '#e879f9',
    boxShadow: '0 0 22px rgba(217,70,239,0.5)',
    pointerEvents: 'none',
  },
  wayIcon: { ...layout.centred, width: 44, height: 44, borderRadius: 14 },
  wayIconRinged: { backgroundColor: '#7c3aed' },
  wayIconPlain: { backgroundColor: 'rgba(99,102,241,0.18)' },
  wayTitle: { color: ON.text, fontSize: 16.5, fontWeight: '700' },
  wayLine: { marginTop: 3, color: ON.muted, fontSize: 13, lineHeight: 18 },
});
