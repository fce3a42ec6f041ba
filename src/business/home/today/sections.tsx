import { StyleSheet, Text, View } from 'react-native';
import { ChevronRight } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';

/** The head of a card with several lines; the arrow tells that the card opens something. */
export const SectionHead = ({ title, opens = false }: { title: string; opens?: boolean }) => (
  <View style={styles.head}>
    <Text role="heading" style={[type.label, layout.fill]}>
      {title}
    </Text>
    {opens && <ChevronRight size={16} color={colors.textFaint} />}
  </View>
);

const styles = StyleSheet.create({
  frame: { ...layout.card, padding: space.lg, gap: space.md, borderRadius: radius.lg },
  head: { ...layout.row, gap: space.sm },
});

export const sectionFrame = styles.frame;
