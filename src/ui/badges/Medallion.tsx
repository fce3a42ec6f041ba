import { useId } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { rarityOf } from '@/api/badgeRules';
import type { Badge } from '@/api/records/people';
import {
  Award,
  BadgeCheck,
  Bot,
  Bug,
  Code,
  Crown,
  FlaskConical,
  Gem,
  Headset,
  Heart,
  HeartHandshake,
  type LucideIcon,
  Shield,
  ShieldCheck,
  ShieldHalf,
  Sparkles,
  Sprout,
  Star,
  TrendingUp,
  Users,
} from '../icons';
import { layout } from '../theme';
import { BadgeGradient, SEAL } from './badgeArt';
import { badgeColors } from './badgePalette';

const BADGE_ICONS: Readonly<Record<string, LucideIcon>> = {
  'badge-check': BadgeCheck,
  code: Code,
  bot: Bot,
  shield: Shield,
  'shield-check': ShieldCheck,
  'shield-half': ShieldHalf,
  headset: Headset,
  gem: Gem,
  bug: Bug,
  'flask-conical': FlaskConical,
  'heart-handshake': HeartHandshake,
  heart: Heart,
  'calendar-star': Sparkles,
  sparkles: Sparkles,
  star: Star,
  crown: Crown,
  'trending-up': TrendingUp,
  award: Award,
  sprout: Sprout,
  users: Users,
};

/** For a record that names no icon. */
const BADGE_KEY_ICONS: Readonly<Record<string, string>> = {
  developer: 'code',
  bot_developer: 'bot',
  moderator: 'shield',
  support_team: 'headset',
  verified: 'shield-check',
  bug_hunter: 'bug',
  early_supporter: 'heart-handshake',
  community_founder: 'users',
};

function iconOf({ key, icon }: Badge): LucideIcon {
  const byKey = Object.hasOwn(BADGE_KEY_ICONS, key) ? BADGE_KEY_ICONS[key] : null;
  const name = icon || byKey || (key.startsWith('event_') ? 'sparkles' : 'award');
  return Object.hasOwn(BADGE_ICONS, name) ? BADGE_ICONS[name]! : Award;
}

/** On smaller badges the level pill would cover the icon. */
const PILL_FROM = 28;

/** Draws a badge that has no artwork: shape by rarity, colour and icon from the record. */
export function Medallion({ badge, size }: { badge: Badge; size: number }) {
  const gradient = useId();
  const rarity = rarityOf(badge);
  const stops = badgeColors(badge.color);
  const fill = `url(#${gradient})`;
  const Icon = iconOf(badge);
  const level = badge.key !== 'seller' && badge.key !== 'veteran' && size >= PILL_FROM ? badge.level_label : null;
  return (
    <View style={{ width: size, height: size }}>
      <Svg width={size} height={size} viewBox="0 0 20 20">
        <BadgeGradient id={gradient} stops={stops} />
        {rarity === 'legendary' && <Path d={SEAL} fill={fill} />}
        {rarity === 'epic' && (
          <Path
            d="M10 1.2 17.6 5.6v8.8L10 18.8 2.4 14.4V5.6z"
            fill={fill}
            stroke="#fff"
            strokeOpacity={0.35}
            strokeWidth={0.7}
            strokeLinejoin="round"
          />
        )}
        {(rarity === 'rare' || rarity === 'common') && <Circle cx={10} cy={10} r={9} fill={fill} />}
        {rarity === 'rare' && (
          <Circle cx={10} cy={10} r={7.4} fill="none" stroke="#fff" strokeOpacity={0.45} strokeWidth={0.8} />
        )}
      </Svg>
      <View style={styles.icon}>
        <Icon color="#fff" strokeWidth={2.4} size={Math.round(size * (rarity === 'legendary' ? 0.5 : 0.56))} />
      </View>
      {level ? (
        <View style={[styles.pill, { backgroundColor: stops[2] }]}>
          <Text style={styles.level} allowFontScaling={false}>
            {level}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  icon: { ...StyleSheet.absoluteFill, ...layout.centred },
  pill: {
    ...layout.centred,
    position: 'absolute',
    right: -2,
    bottom: -2,
    height: 14,
    minWidth: 16,
    paddingHorizontal: 3,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: '#0b0b0f',
  },
  level: { color: '#fff', fontSize: 9, lineHeight: 12, fontWeight: '800', textAlign: 'center' },
});
