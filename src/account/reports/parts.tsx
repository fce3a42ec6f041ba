import type { ReactNode } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { trLower } from '@/api/formatters';
import { Avatar } from '@/ui/avatars';
import { Check } from '@/ui/icons';
import { colors, layout, radius, space, textOn, type } from '@/ui/theme';
import type { ReportTarget } from '../core/reportTarget';
import type { ReportAction, ReportState } from './reportState';

export interface StepProps {
  state: ReportState;
  dispatch: (action: ReportAction) => void;
}

export const FieldError = ({ text }: { text: string | null | undefined }) =>
  text ? (
    <Text accessibilityLiveRegion="polite" style={styles.error}>
      {text}
    </Text>
  ) : null;

interface FramedRowProps extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
}

/** A line with a frame around it, to be tapped. */
export const FramedRow = ({ style, ...press }: FramedRowProps) => (
  <Pressable {...press} style={[styles.framed, style]} />
);

interface CheckMarkProps {
  on: boolean;
  color: string;
  round?: boolean;
}

/** Only shows the state; the row around it takes the taps. */
export const CheckMark = ({ on, color, round = false }: CheckMarkProps) => (
  <View style={[styles.check, round && styles.round, on && { backgroundColor: color, borderColor: color }]}>
    {on && <Check size={14} strokeWidth={3} color={textOn(color)} />}
  </View>
);

const LABELS: Record<ReportTarget['type'], string> = {
  group: 'Grup',
  message: 'Mesaj',
  user: 'Kişi',
  post: 'Gönderi',
  comment: 'Yorum',
  profile: 'Profil',
  page: 'İşletme sayfası',
};

const PIECES: Partial<Record<ReportTarget['type'], string>> = {
  message: 'mesajı',
  post: 'gönderisi',
  comment: 'yorumu',
};

/** Who or what is reported. */
export function TargetLine({ target }: { target: ReportTarget }) {
  const { type: kind, name, avatar, userId, conversationId, targetId } = target;
  const label = LABELS[kind];
  const piece = PIECES[kind];
  const drawnAs = kind === 'group' ? 'group' : kind === 'page' ? 'branch' : 'person';
  return (
    <View accessible aria-label={`Bildirilen ${trLower(label)}: ${name}`} style={styles.target}>
      <Avatar uri={avatar} name={name} size={30} kind={drawnAs} seed={userId ?? conversationId ?? targetId} />
      <View style={layout.fill}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {name}
        </Text>
        <Text numberOfLines={2} style={type.caption}>
          {piece ? `${name} adlı kişinin ${piece}` : label}
        </Text>
      </View>
    </View>
  );
}

/** A quiet line of explanation with a sign before it. */
export const Note = ({ icon, text }: { icon?: ReactNode; text: string }) => (
  <View style={styles.note}>
    {icon}
    <Text style={[type.caption, layout.fill]}>{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  error: { color: colors.dangerText, fontSize: 13 },
  framed: {
    ...layout.row,
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  check: {
    ...layout.centred,
    width: 22,
    height: 22,
    borderRadius: 6,
    borderWidth: 1.5,
    borderColor: colors.borderStrong,
  },
  round: { borderRadius: 11 },
  target: {
    ...layout.row,
    gap: 10,
    marginHorizontal: space.lg,
    marginTop: space.sm,
    padding: 10,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  note: { flexDirection: 'row', gap: space.sm },
});
