import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, useWindowDimensions, View, type ViewStyle } from 'react-native';
import type { CommunityUser } from '@/api/records/community';
import { Avatar } from '@/ui/avatars';
import { BadgeGlyph } from '@/ui/badges/badgeGlyphs';
import { Lock } from '@/ui/icons';
import { alpha, colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CommunityRoutes } from './communityRoutes';

const VERIFIED = { key: 'verified', label: 'Doğrulanmış' };

export function VerifiedTick({ size = 15, business = false }: { size?: number; business?: boolean }) {
  return (
    <View accessible role="img" aria-label={business ? 'Doğrulanmış işletme' : 'Doğrulanmış hesap'} style={styles.tick}>
      <BadgeGlyph badge={VERIFIED} size={size} />
    </View>
  );
}

interface NameLineProps {
  name: string;
  verified?: boolean;
  isPrivate?: boolean;
  style?: StyleProp<ViewStyle>;
  /** The name's font size. */
  size?: number;
}

/** A name with its marks. */
export function NameLine({ name, verified, isPrivate, style, size = 15 }: NameLineProps) {
  return (
    <View style={[styles.nameLine, style]}>
      <Text numberOfLines={2} style={[type.bodyStrong, styles.name, { fontSize: size }]}>
        {name}
      </Text>
      {verified && <VerifiedTick size={size} />}
      {isPrivate && <Lock size={size - 3} color={colors.textSubtle} style={styles.lock} />}
    </View>
  );
}

/** What a person's picture takes with the margins, and the least that is left for the name beside any buttons. */
const [PICTURE_ROOM, NAME_ROOM] = [90, 82];

interface UserRowProps {
  u: CommunityUser;
  /** Buttons at the end of the row. */
  right?: ReactNode;
  subtitle?: string;
  /** Without it a press opens the person's profile. */
  onPress?: () => void;
}

export function UserRow({ u, right, subtitle, onPress }: UserRowProps) {
  const { id, name, username, avatar, verified, is_private } = u;
  const { fontScale } = useWindowDimensions();
  const openProfile = () => router.push(CommunityRoutes.user(username) as Href);
  return (
    <View style={styles.row}>
      <PlainButton
        onPress={onPress ?? openProfile}
        aria-label={verified ? `${name}, doğrulanmış` : name}
        android_ripple={{ color: 'rgba(255,255,255,0.06)' }}
        style={[styles.person, { flexBasis: PICTURE_ROOM + NAME_ROOM * fontScale }]}
        lit={alpha(colors.white, 0.04)}
      >
        <Avatar uri={avatar} name={name} size={46} seed={id} />
        <View style={styles.texts}>
          <NameLine name={name} verified={verified} isPrivate={is_private} />
          <Text numberOfLines={1} style={type.caption}>
            {subtitle ?? (is_private ? 'Gizli hesap' : 'Topluluk üyesi')}
          </Text>
        </View>
      </PlainButton>
      {right ? <View style={styles.right}>{right}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  tick: { marginLeft: 3 },
  nameLine: { ...layout.row, flexShrink: 1 },
  name: { flexShrink: 1 },
  lock: { marginLeft: 4, flexShrink: 0 },
  // The buttons lie beside the person, not inside: a button within a button cannot be reached by a screen reader.
  // With large letters they move to their own line.
  row: { ...layout.row, flexWrap: 'wrap', minHeight: 64 },
  person: {
    ...layout.row,
    flexGrow: 1,
    minHeight: 64,
    gap: 12,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  texts: { flex: 1, gap: 1 },
  right: { marginLeft: 'auto', paddingRight: space.lg, paddingBottom: 2 },
});
