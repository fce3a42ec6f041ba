import { StyleSheet, Text, View } from 'react-native';
import { ChevronRight } from '@/ui/icons';
import { colors, radius, space, type } from '@/ui/theme';

/** The head of a card with several lines; the arrow tells that the card opens something. */
export const SectionHead = ({ title, opens = false }: { title: string; opens?: boolean }) => (
  <View style={styles.head}>
    <Text role="heading" style={[type.label, styles.title]}>
      {title}
    </Text>
    {opens && <ChevronRight size={16} color={colors.textFaint} />}
  </View>
);

const styles = StyleSheet.create({
  frame: {
    padding: space.lg,
    gap: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1 },
});

export const sectionFrame = styles.frame;
