import { StyleSheet, Text, View } from 'react-native';
import { CloudOff } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { retryFailed } from './homeRefresh';

interface FailedNoteProps {
  /** What is missing. */
  what: string;
  /** Stands inside a card and needs no frame. */
  inCard?: boolean;
}

/** Stands where something could not be loaded. */
export function FailedNote({ what, inCard = false }: FailedNoteProps) {
  return (
    <View style={[styles.note, !inCard && styles.frame]}>
      <CloudOff size={18} color={colors.textSubtle} />
      <Text style={[type.small, styles.text]}>{what} yüklenemedi</Text>
      <PlainButton hitSlop={12} onPress={() => void retryFailed()} style={styles.again}>
        <Text style={styles.retry}>Yeniden dene</Text>
      </PlainButton>
    </View>
  );
}

const styles = StyleSheet.create({
  // With large letters the button moves to its own line.
  note: {
    ...layout.row,
    flexWrap: 'wrap',
    alignContent: 'center',
    gap: space.sm,
    minHeight: 44,
    paddingVertical: space.sm,
  },
  frame: { ...layout.card, paddingHorizontal: space.lg, borderRadius: radius.lg },
  text: { flexGrow: 1, flexBasis: 130 },
  again: { marginLeft: 'auto' },
  retry: { ...type.small, color: colors.text, fontWeight: '700' },
});
