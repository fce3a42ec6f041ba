import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { firstSign } from '@/api/formatters';
import type { SpacePerson } from '@/api/records/spaces';
import { Avatar } from '@/ui/avatars';
import { layout } from '@/ui/theme';
import { Field } from '@/ui/uiKit';

/** Numbers, counters, clock times and short codes. */
export const MONO = 'monospace';
/** The ground of the spaces' screens. */
export const BG = '#0a0a0c';
/** Cards, chips and text fields. */
export const CARD = '#131317';
/** The hairline under a header and above a bottom bar. */
export const LINE = 'rgba(255,255,255,0.06)';

interface SpaceIconProps {
  initials: string;
  size?: number;
  /** Of the initials. */
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** A space's square with its initials. The screens write its name beside it. */
export function SpaceIcon({ initials, size = 40, color = '#c4b5fd', style }: SpaceIconProps) {
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.icon, { width: size, height: size, borderRadius: 0.3 * size }, style]}
    >
      <Text allowFontScaling={false} numberOfLines={1} style={[styles.initials, { fontSize: 0.375 * size, color }]}>
        {initials}
      </Text>
    </View>
  );
}

/** A heading over a group, with something at its right. */
export function H2({ children, right }: { children: ReactNode; right?: ReactNode }) {
  return (
    <View style={styles.headingRow}>
      <Text role="heading" style={styles.heading}>
        {children}
      </Text>
      {right}
    </View>
  );
}

interface WhiteButtonProps {
  title: string;
  onPress: () => void;
  height?: number;
  disabled?: boolean;
}

export function WhiteButton({ title, onPress, height = 34, disabled }: WhiteButtonProps) {
  return (
    <Pressable
      onPress={onPress}
      disabled={disabled}
      role="button"
      hitSlop={8}
      style={({ pressed }) => [styles.button, { minHeight: height, opacity: disabled ? 0.5 : pressed ? 0.85 : 1 }]}
    >
      <Text style={styles.buttonText}>{title}</Text>
    </Pressable>
  );
}

/** Fill and letter of people without a picture. */
const PERSON_TINTS = [
  { fill: '#1c2a36', letter: '#7dd3fc' },
  { fill: '#2a1a24', letter: '#f9a8d4' },
  { fill: '#16261d', letter: '#86efac' },
  { fill: '#2a2216', letter: '#fcd34d' },
  { fill: '#211c36', letter: '#c4b5fd' },
] as const;

export const personTint = (id: number) => PERSON_TINTS[Math.abs(id) % PERSON_TINTS.length]!;

/** "@ece" and "ece" are both "E". */
export const firstLetter = (name: string): string => firstSign(name.replace(/^@/, ''));

/** For a time of day as typed. */
export const TimeField = (props: { value: string; onChangeText: (time: string) => void }) => (
  <Field aria-label="Saat" placeholder="21:00" maxLength={5} style={{ fontFamily: MONO }} {...props} />
);

interface TintProps {
  p: Pick<SpacePerson, 'id' | 'name' | 'avatar'>;
  size?: number;
  /** Sets pictures apart that lie over one another in a row. */
  ring?: string;
}

/** A round picture of a person. */
export function Tint({ p, size = 32, ring }: TintProps) {
  const { fill, letter } = personTint(p.id);
  return (
    <View
      style={[
        styles.tint,
        { width: size, height: size, borderRadius: size / 2, backgroundColor: fill },
        ring ? { borderWidth: 2, borderColor: ring } : null,
      ]}
    >
      {p.avatar ? (
        <Avatar uri={p.avatar} name={p.name} seed={p.id} size={ring ? size - 4 : size} />
      ) : (
        <Text allowFontScaling={false} style={[styles.initials, { fontSize: 0.4 * size, color: letter }]}>
          {firstLetter(p.name)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  icon: {
    ...layout.centred,
    overflow: 'hidden',
    backgroundColor: '#1c1c21',
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.08)',
  },
  initials: { fontWeight: '600' },
  headingRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  heading: { flexShrink: 1, fontSize: 13, fontWeight: '600', color: '#a1a1aa' },
  button: { ...layout.centred, paddingHorizontal: 12, borderRadius: 10, backgroundColor: '#f4f4f5' },
  buttonText: { fontSize: 12.5, fontWeight: '600', color: '#09090b' },
  tint: { ...layout.centred, overflow: 'hidden' },
});
