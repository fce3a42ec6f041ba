import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { initials } from '@/api/formatters';
import { type AvatarKind, avatarColor } from './avatarRules';
import { Megaphone, Store, Users } from './icons';
import { MireloLogo } from './logo';
import { useRemoteImage } from './remoteImage';
import { colors, layout } from './theme';

export { type AvatarKind, avatarKindFor } from './avatarRules';

export interface AvatarProps {
  uri?: string | null;
  name?: string | null;
  size?: number;
  kind?: AvatarKind;
  /** Leave it out to show no presence dot. */
  online?: boolean;
  /** Determines the colour instead of the name; usually an id. */
  seed?: string | number | null;
  /** Corner radius; the default is a circle. */
  rounded?: number;
}

export function Avatar({ uri, name, size = 44, kind = 'person', online, seed, rounded }: AvatarProps) {
  const showsPhoto = kind === 'person' || kind === 'support';
  const { source, onError } = useRemoteImage(showsPhoto ? uri : null);
  const box = { width: size, height: size, borderRadius: rounded ?? size / 2 };
  const face = source ? (
    <Image
      source={source}
      recyclingKey={source.uri}
      cachePolicy="memory-disk"
      contentFit="cover"
      transition={120}
      onError={onError}
      // The name stands beside it, or on the button that holds it.
      accessible={false}
      accessibilityLabel=""
      style={[box, styles.grey]}
    />
  ) : (
    <View style={[box, styles.centred, { backgroundColor: fillFor(kind, seed ?? name ?? '') }]}>
      <Drawing kind={kind} name={name} size={size} />
    </View>
  );
  if (online === undefined) return face;
  return (
    <View style={{ width: size, height: size }}>
      {face}
      {online && <OnlineDot size={size} />}
    </View>
  );
}

function fillFor(kind: AvatarKind, seed: string | number): string {
  if (kind === 'support') return '#14101f';
  return kind === 'person' ? avatarColor(String(seed)) : colors.surface3;
}

const KIND_ICONS = { group: Users, announce: Megaphone, branch: Store };

function Drawing({ kind, name, size }: { kind: AvatarKind; name: string | null | undefined; size: number }) {
  if (kind === 'support') return <MireloLogo size={0.62 * size} />;
  if (kind === 'person') {
    return (
      <Text allowFontScaling={false} style={[styles.initials, { fontSize: 0.38 * size }]}>
        {initials(name)}
      </Text>
    );
  }
  const Icon = KIND_ICONS[kind];
  return <Icon size={0.46 * size} strokeWidth={2} color={kind === 'announce' ? '#fbbf24' : colors.textMuted} />;
}

function OnlineDot({ size }: { size: number }) {
  const diameter = Math.max(10, 0.28 * size);
  return (
    <View
      style={[
        styles.dot,
        {
          width: diameter,
          height: diameter,
          borderRadius: diameter / 2,
          borderWidth: Math.max(2, 0.06 * size),
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  grey: { backgroundColor: colors.surface3 },
  centred: { ...layout.centred, overflow: 'hidden' },
  initials: { color: '#fff', fontWeight: '700' },
  dot: { position: 'absolute', right: -1, bottom: -1, backgroundColor: colors.online, borderColor: colors.bg },
});
